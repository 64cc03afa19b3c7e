// The monitoring server that this deployment names; without one nothing is monitored.
import { APM_SettingsRec } from '#app/monitoring/VO_KT_APM_BL/records';
import { version } from '../../package.json';
import { allowInPages } from '../core/pages';
import { settingOf } from '../libraries/generalSettings';

const { APM_SERVER_URL = '', APM_SECRET_TOKEN = '', VITE_MONITORING_KEY = '' } = process.env;
if (VITE_MONITORING_KEY && !/^[a-zA-Z0-9#$%&*=@]{100}$/.test(VITE_MONITORING_KEY)) {
  throw new Error('VITE_MONITORING_KEY must have 100 characters: letters, digits and #$%&*=@');
}

export const isMonitored = APM_SERVER_URL !== '';
/** Given to this server and to the build of the app; without it the browser agent stays off. */
export const monitoringKey = VITE_MONITORING_KEY;
export const isBrowserMonitored = isMonitored && monitoringKey !== '';
if (isBrowserMonitored) allowInPages(new URL(APM_SERVER_URL).origin, 'connect-src');

export const environment = async (): Promise<string> => (await settingOf('ENVIRONMENT')).TextValue;

export const agentSettings = async (): Promise<APM_SettingsRec> =>
  APM_SettingsRec({
    ServerURL: APM_SERVER_URL.replace(/\/+$/, ''),
    ServiceName: 'Velaro',
    ServiceVersion: version,
    SecretToken: APM_SECRET_TOKEN,
    EnvironmentName: await environment(),
  });
