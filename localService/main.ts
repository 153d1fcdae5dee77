import type { LocalServiceStart } from '../bridge/outside';
import { startLocalService } from './service';

/** The process of the service. The application starts it, tells it its folder, hears its address, and takes it along at its end. */
process.once('disconnect', () => process.exit());
for (const log of [process.stdout, process.stderr]) log.on('error', () => {}); // whoever reads it may be gone
process.once('message', async (start: LocalServiceStart) => {
  const { url } = await startLocalService({ ...start, isTest: process.env.OSTELVAN_SERVICE_TEST === '1' });
  process.send?.({ url }, undefined, undefined, () => {}); // the application may have gone meanwhile
});
