// What modules use every day. The store, navigation and blocks have files of their own.
export * from './dateTime';
export * from './failures';
export { log, logError, trace } from './log';
export * from './records';
export * from './roles';
export { serverModule } from './serverActions';
export { currentUserId, userHasRole } from './session';
export { staticList } from './staticLists';
