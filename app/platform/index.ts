// What modules use every day. The store, navigation and blocks have files of their own.

export * from './calls/roles';
export { type Outcome, outcome, serverModule } from './calls/serverActions';
export { serverNow } from './calls/serverClock';
export { currentUserId, userHasRole } from './calls/session';
export * from './failures';
export { log, logError, trace } from './log';
export * from './records/base64';
export * from './records/dateTime';
export * from './records/records';
export { staticList } from './records/staticLists';
