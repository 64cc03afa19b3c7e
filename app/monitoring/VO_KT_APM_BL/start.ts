import { applicationKey } from '#app/platform/calls/application';
import { InitializeServer } from '../VO_KT_ElasticAPM/tracing';
import { Elastic_Initialize } from '../VO_KT_ElasticRUM/agent';
import * as server from './serverActions';

export const APM_RUM_Settings = () => server.APM_RUM_Settings({ AppKey: applicationKey });

/** Starts what the server has switched on; to be run once for each start of the app. */
export async function Initialize_APM_RUM(): Promise<void> {
  const settings = await APM_RUM_Settings();
  const { MonitoringAPM, APMTransaction_Enabled } = settings;
  if (settings.APM_Enabled) await InitializeServer({ MonitoringAPM, APMTransaction_Enabled });
  if (settings.RUM_Enabled) await Elastic_Initialize(settings.MonitoringRUM);
}
