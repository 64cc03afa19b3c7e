/*
 * Declares the background calls behind request tracing. `Initialize_Server` has to come first,
 * since its service name and version go into each start; the first `TraceId` answered is sent
 * along by later starts as their parent.
 */
import { boolean, serverModule, text } from '#app/platform';

const action = serverModule('VO_KT_ElasticAPM', 10, { isInBackground: true });

export const Initialize_Server = action(
  'Initialize_Server',
  '4aGjaUo8vefH62j5mQqcMA',
  { MonitoringAPM: text },
  { Success: boolean, ServiceName: text, ServiceVersion: text },
);
export const StartTransactionExt = action(
  'StartTransactionExt',
  '1_zaAMHJTzvWeFbagnDnQQ',
  {
    ServiceName: text,
    ServiceVersion: text,
    TransactionName: text,
    TransactionType: text,
    ElasticApmTraceParentId: text,
  },
  { TraceId: text },
);
export const EndTransactionExt = action(
  'EndTransactionExt',
  '9KgLQkJmuaCE4XUXObFGyw',
  { ElasticApmTraceParentId: text },
  {},
);
