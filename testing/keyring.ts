import { spawn } from 'node:child_process';
import { existsSync } from 'node:fs';

/** What `npm test` installs where it may. Without them a test has no key store to work with. */
export const hasKeyring = ['dbus-run-session', 'gnome-keyring-daemon'].every(name => existsSync(`/usr/bin/${name}`));

/**
 * Starts a session bus with an open key store on it, as a desktop has after the login. Its keys lie in the given folder. An
 * application with `env` finds it.
 */
export async function startKeyring(folder: string) {
  // The session lasts as long as somebody holds its input: so it ends with the test, in whatever way that ends.
  const script = `echo "$DBUS_SESSION_BUS_ADDRESS"
    printf password | gnome-keyring-daemon --unlock --components=secrets
    echo ready
    exec cat`;
  const session = spawn('dbus-run-session', ['--', 'sh', '-c', script], {
    env: { PATH: process.env.PATH, HOME: folder, XDG_RUNTIME_DIR: folder },
    stdio: ['pipe', 'pipe', 'ignore'],
  });
  const ended = new Promise<void>(resolve => session.once('exit', () => resolve()));
  let written = '';
  await new Promise<void>((resolve, reject) => {
    void ended.then(() => reject(new Error('The key store did not start')));
    session.stdout.on('data', text => {
      written += text;
      if (written.includes('ready')) resolve();
    });
  });
  return {
    env: { DBUS_SESSION_BUS_ADDRESS: written.split('\n')[0]! },
    stop() {
      session.stdin.end();
      return ended;
    },
  };
}
