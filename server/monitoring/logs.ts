// What phones measured and logged: a row for each, under the user of the session.
import { Applications, FlowType, GlobalType } from '#app/monitoring/VO_KT_Customer_Data/staticLists';
import { MonitoringRec } from '#app/monitoring/VO_KT_Logs_BL/records';
import {
  CloseTransactionAsync,
  CreateGenericLogAsync,
  CreateGlobalLogAsync,
  GetEnvironment,
  SendTraceLogToElastic,
} from '#app/monitoring/VO_KT_Logs_BL/serverActions';
import { dateTime, integer, isNullDateTime, now, record, reference, text } from '#app/platform';
import type { Caller } from '../core/actions';
import { queryOver, table } from '../core/database';
import { everyHour, hoursAgo } from '../core/upkeep';
import { serveAnyone } from './serve';
import { environment } from './settings';

/**
 * Rows come from phones through the actions below and go again through the hourly clean-up at the
 * end, which is what the index on StoredOn serves. The fields of MonitoringRec lie beside the
 * server's own columns.
 */
export const MonitoringEntry = table(
  'MonitoringEntry',
  record('MonitoringEntry', {
    Id: integer,
    UserId: reference,
    StoredOn: dateTime,
    /** The action that brought it. */
    Source: text,
    ...MonitoringRec.fields,
  }),
  { numbered: true, indexes: [['StoredOn']] },
);

async function store(
  { actionName }: { actionName: string },
  { userId }: Caller,
  entry: Partial<MonitoringRec>,
) {
  // A phone may leave the time out or send the null date. The default covers only the first case,
  // so the null date is replaced separately below.
  const { CreationDateTime = now() } = entry;
  // The order matters: what follows the spread replaces what the phone sent. A trace arrives as a
  // whole record, and this keeps it from choosing its own application or environment.
  await MonitoringEntry.create({
    ...MonitoringRec(entry),
    Id: 0,
    UserId: userId,
    StoredOn: now(),
    Source: actionName,
    CreationDateTime: isNullDateTime(CreationDateTime) ? now() : CreationDateTime,
    ApplicationName: Applications.row(Applications.velaro)!.Label,
    Environment: await environment(),
  });
  return {};
}

serveAnyone(CloseTransactionAsync, (inputs, caller) =>
  store(CloseTransactionAsync, caller, {
    Duration: inputs.Latency,
    GlobalType: GlobalType.memberOf(inputs.GlobalTypeId),
    Flow: FlowType.memberOf(inputs.FlowTypeId),
    Action: inputs.Action,
    ExternalApp: Applications.memberOf(inputs.ExternalApp),
    Message: inputs.Message,
    AuxJSON: inputs.AuxJSON,
  }),
);
// These two carry no latency and no flow, so Duration and Flow keep the values that the record
// gives them by default.
for (const action of [CreateGenericLogAsync, CreateGlobalLogAsync]) {
  serveAnyone(action, (inputs, caller) =>
    store(action, caller, {
      GlobalType: GlobalType.memberOf(inputs.GlobalTypeId),
      Action: inputs.Action,
      ExternalApp: Applications.memberOf(inputs.ExternalApp),
      Message: inputs.Message,
      AuxJSON: inputs.AuxJSON,
    }),
  );
}
serveAnyone(SendTraceLogToElastic, async ({ StructureTraceParent }, caller) => {
  // One call may bring several traces, and each becomes a row of its own. An empty list stores
  // nothing and is answered all the same.
  for (const trace of StructureTraceParent) await store(SendTraceLogToElastic, caller, trace);
  return {};
});

serveAnyone(GetEnvironment, async () => ({ Environment: await environment() }));

/**
 * 30 * 24 makes 720 hours, counted from StoredOn: the server's clock decides, not the time that a
 * phone claims.
 */
const keptHours = 30 * 24;
everyHour(() =>
  queryOver({ MonitoringEntry })
    .deleteFrom('MonitoringEntry')
    .where('StoredOn', '<', hoursAgo(keptHours))
    .execute(),
);
