import * as server from './serverActions';
import { LocalDoNotDisturbFeatureCodes } from './tables';

/** Afterwards the table holds one row, with the server's codes of the features that can be muted. */
export async function Sync_DoNotDisturbFeatureCodes(): Promise<void> {
  const { LocalDoNotDisturbFeatureCodes: codes } = await server.Sync_DoNotDisturbFeatureCodes({});
  await LocalDoNotDisturbFeatureCodes.replaceAll([codes]);
}
