import { WB_ConversationListRec } from '../records';

/** What the log hears about the first load of the list. */
export const WB_ConversationList = (load: WB_ConversationListRec): string =>
  JSON.stringify(WB_ConversationListRec.write(load));
