import type { VersionSupport } from '../requests/updater';

/** What the service knows of the application itself. */
export type ApplicationService = {
  'GET /v1/app/version-check': { query: { version: string; platform: string }; answer: VersionSupport };
  'GET /v1/app/release': { query: { platform: string; arch: string }; answer: Release };
};

/** The newest version. What has an installer has all that proves it. */
export type Release = { version: string; releaseDate: string } & Partial<Installer>;

export type Installer = {
  /** Relative to the address that told of it. */
  url: string;
  /** In bytes. */
  size: number;
  /** Of the installer, as base64. */
  sha512: string;
  /** Ed25519 over the version, a line feed and `sha512`, as base64. */
  signature: string;
};
