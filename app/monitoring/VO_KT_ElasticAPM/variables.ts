import { text } from '#app/platform';
import { clientVariables } from '#app/platform/records/clientVariables';

/** The trace of this start of the app. */
export const variables = clientVariables('VO_KT_ElasticAPM', { ElasticParentTraceId: text });
