/*
 * Pairs an asker for chooseImportSource with the provider of its dialog; neither passes the other
 * any props.
 */
import { ImportSourceDialogProvider } from '../../../interface/imports/ImportSourceDialog';
import { chooseImportSource } from '../../../interface/imports/importSource';
import { Asked } from '../examples/Asked';

export const Scene = () => (
  <>
    <Asked name="Import source" ask={chooseImportSource} />
    <ImportSourceDialogProvider />
  </>
);
