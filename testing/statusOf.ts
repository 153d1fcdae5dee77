import { type RequestOptions, request } from 'node:http';

/** What a server answers to any headers: `fetch` would not send them all. A socket that it opens is closed at once. */
export function statusOf(url: string, options: RequestOptions): Promise<number | undefined> {
  return new Promise((resolve, reject) => {
    const asked = request(url, options);
    asked.on('response', response => resolve(response.resume().statusCode));
    asked.on('upgrade', (response, socket) => {
      socket.destroy();
      resolve(response.statusCode);
    });
    asked.on('error', reject);
    asked.end();
  });
}
