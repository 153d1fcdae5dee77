/*
 * Pairs an asker for chooseImportScope with the provider of its dialog; neither passes the other
 * any props.
 */
import { ImportScopeDialogProvider } from '../../../interface/imports/ImportScopeDialog';
import { chooseImportScope } from '../../../interface/imports/importScope';
import { Asked } from '../examples/Asked';

export const Scene = () => (
  <>
    <Asked name="Import scope" ask={chooseImportScope} />
    <ImportScopeDialogProvider />
  </>
);
