export { APM_SettingsRec } from '../VO_KT_ElasticAPM/records';
