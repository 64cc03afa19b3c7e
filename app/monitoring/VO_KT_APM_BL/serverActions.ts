/*
 * Declares the background call that trades an application key for the monitoring switches and the
 * two settings texts.
 */
import { boolean, serverModule, text } from '#app/platform';

const action = serverModule('VO_KT_APM_BL', 10, { isInBackground: true });

export const APM_RUM_Settings = action(
  'APM_RUM_Settings',
  'iNC20dWJ3eFaiwhynPU_oQ',
  { AppKey: text },
  {
    MonitoringRUM: text,
    APM_Enabled: boolean,
    RUM_Enabled: boolean,
    APMTransaction_Enabled: boolean,
    MonitoringAPM: text,
  },
);
