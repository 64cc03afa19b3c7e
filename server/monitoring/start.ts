// What a phone asks when it starts monitoring. The settings travel sealed: it can hand them back, not change them.
import { randomBytes } from 'node:crypto';
import { APM_RUM_Settings } from '#app/monitoring/VO_KT_APM_BL/serverActions';
import { APM_SettingsRec } from '#app/monitoring/VO_KT_ElasticAPM/records';
import { Initialize_Server } from '#app/monitoring/VO_KT_ElasticAPM/serverActions';
import { APM_SettingsRec as BrowserSettingsRec } from '#app/monitoring/VO_KT_ElasticRUM/records';
import { DecryptText_Cache } from '#app/monitoring/VO_KT_ElasticRUM/serverActions';
import { applicationKey } from '#app/platform/calls/application';
import { Refusal } from '../core/actions';
import { startAgent } from './agent';
import { seal, unseal } from './sealing';
import { serveAnyone } from './serve';
import { agentSettings, isBrowserMonitored, isMonitored, monitoringKey } from './settings';
import { forgetOpen } from './tracing';

/** Never leaves this process: the server's own settings hold the monitoring server's token. */
const ownKey = randomBytes(32).toString('base64url');

serveAnyone(APM_RUM_Settings, async ({ AppKey }) => {
  // The empty answer reads as everything off, with both texts blank.
  if (!isMonitored || AppKey !== applicationKey) return {};
  const settings = await agentSettings();
  // Written through the browser's record, which has no place for the token; the full settings go
  // only into MonitoringAPM.
  const forBrowser = JSON.stringify(BrowserSettingsRec.write(settings));
  return {
    APM_Enabled: true,
    APMTransaction_Enabled: true,
    RUM_Enabled: isBrowserMonitored,
    MonitoringAPM: seal(JSON.stringify(settings), ownKey),
    MonitoringRUM: isBrowserMonitored ? seal(forBrowser, monitoringKey) : '',
  };
});

serveAnyone(Initialize_Server, ({ MonitoringAPM }, { sessionId }) => {
  // ownKey is drawn anew whenever the process starts, so a text from before a restart no longer
  // opens and Success stays false.
  const text = unseal(MonitoringAPM, ownKey);
  if (!text) return {};
  const settings = APM_SettingsRec.read(JSON.parse(text));
  // Many phones hand in these settings, but the agent keeps the first. Forgetting comes with each
  // of them: a request left over from the last run would otherwise be taken for the first of the
  // new trace.
  startAgent(settings);
  forgetOpen(sessionId);
  return { Success: true, ServiceName: settings.ServiceName, ServiceVersion: settings.ServiceVersion };
});

serveAnyone(DecryptText_Cache, ({ CipherText, Secret }) => {
  const PlainText = unseal(CipherText, Secret);
  // Compared with undefined, because a sealed empty text opens to an empty string, which is a good
  // answer.
  if (PlainText === undefined) throw new Refusal('Deze sleutel past niet.');
  return { PlainText };
});
