// How transactions and log records are filed. The phone sends the identifiers, the server knows the same lists.
import { staticList } from '#app/platform';

/** The application that measures or logs. */
export const Applications = staticList({ velaro: { Label: 'Velaro' } });

/** What is measured. */
export const GlobalType = staticList({ conversationList: {}, conversationDetail: {}, planningOverview: {} });

/** The user flow in which it was measured. */
export const FlowType = staticList({ conversationList: {}, conversationDetail: {}, planningOverview: {} });
