export { alwaysInTurn as inTurn } from '#app/platform/turns';
