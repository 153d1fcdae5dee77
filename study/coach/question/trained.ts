import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { loadNetwork, type Network } from '../../../reading/network';

/** What training has made lies beside this module, and beside the file that the module becomes part of when it is built. */
const FILE = join(import.meta.dirname, 'questionReader.bin');

let network: Network | null = null;

export function trainedNetwork(): Network {
  network ??= loadNetwork(readFileSync(FILE));
  return network;
}
