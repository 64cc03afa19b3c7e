export { inTurn } from '#app/platform/turns';
