/**
 * How Windows' own shell runs a script. What the script works on goes beside it, as `$wanted`: so no name ever becomes a part of
 * its text.
 */
export const powerShell = (script: string, wanted: object) => ({
  program: 'powershell.exe',
  args: ['-NoProfile', '-Sta', '-EncodedCommand', Buffer.from(BEGINNING + script, 'utf16le').toString('base64')],
  env: { OSTELVAN_WANTED: JSON.stringify(wanted) },
});

const BEGINNING = `
$ErrorActionPreference = 'Stop'
$wanted = $env:OSTELVAN_WANTED | ConvertFrom-Json
`;
