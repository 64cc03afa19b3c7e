/*
 * Declares the background calls that deliver closed transactions, log records and trace lists, and
 * the one that asks for the environment. The delivering calls declare no outputs.
 */
import { integer, list, serverModule, text } from '#app/platform';
import { MonitoringTraceRec } from './records';

const action = serverModule('VO_KT_Logs_BL', 10, { isInBackground: true });
/**
 * Both log actions take these same inputs; neither has the latency or flow that a closed
 * transaction carries.
 */
const logInputs = { GlobalTypeId: integer, Action: text, ExternalApp: integer, Message: text, AuxJSON: text };

/**
 * `CloseTransaction` works out `Latency` before its sending delay, so that wait is not counted.
 */
export const CloseTransactionAsync = action(
  'CloseTransactionAsync',
  '7GVbbe7PQc95vRdmb7sMPw',
  {
    Latency: integer,
    GlobalTypeId: integer,
    Action: text,
    ExternalApp: integer,
    Message: text,
    FlowTypeId: integer,
    AuxJSON: text,
  },
  {},
);
export const CreateGenericLogAsync = action('CreateGenericLogAsync', 'Zz840wALXIYB_3julhZtrw', logInputs, {});
export const CreateGlobalLogAsync = action('CreateGlobalLogAsync', 'DTB80KOKfe11SK_e-DpDgw', logInputs, {});
export const SendTraceLogToElastic = action(
  'SendTraceLogToElastic',
  'HN9nYdC3-58ecO21xj_DQw',
  { StructureTraceParent: list(MonitoringTraceRec) },
  {},
);
export const GetEnvironment = action('GetEnvironment', 'OWgOi_oNYZyTxY2wQYD9Mg', {}, { Environment: text });
