/**
 * These scenes have hands studied: by the service that a test names in the address, `?service=...&token=...`, otherwise by the
 * gallery's own.
 */
const wanted = new URLSearchParams(location.search);
const getToken = async () => ({ success: true, token: wanted.get('token') });
window.ostelvanOutside = { serviceUrl: wanted.get('service') ?? `${location.origin}/service` };
Object.assign(window.ostelvan, { auth: { getToken } });

export {};
