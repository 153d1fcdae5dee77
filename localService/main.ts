import { startLocalService } from './service';

/** The process of the service. The application starts it, tells it its folder, hears its address, and takes it along at its end. */
process.once('disconnect', () => process.exit());
process.once('message', async ({ folder }: { folder: string }) => {
  const { url } = await startLocalService({ folder, isTest: process.env.OSTELVAN_SERVICE_TEST === '1' });
  process.send?.({ url }, undefined, undefined, () => {}); // the application may have gone meanwhile
});
