import { Applications, FlowType, GlobalType } from '#app/monitoring/VO_KT_Customer_Data/staticLists';
import { CloseTransaction } from '#app/monitoring/VO_KT_Logs_BL/transactions';
import { WB_ChatOnReadyRec } from '../records';

/** Tells the log how long the first load of the message list took. */
export const closeFirstLoad = (StartInMillis: number, loaded: WB_ChatOnReadyRec): void =>
  CloseTransaction({
    StartInMillis,
    GlobalTypeId: GlobalType.conversationDetail,
    Action: 'WB_Chat',
    ExternalApp: Applications.velaro,
    Message: '',
    FlowTypeId: FlowType.conversationDetail,
    AuxJSON: JSON.stringify(WB_ChatOnReadyRec.write(loaded)),
  });
