/*
 * Declares the server's check of the user's role; it takes no inputs and answers one boolean.
 */
import { boolean, serverModule } from '#app/platform';

const action = serverModule('Planning_MCW', 10);

export const CheckUserIsKOVAAdminOrManager = action(
  'CheckUserIsKOVAAdminOrManager',
  'Zq3mV8cHt1LkR0yPd5uNbA',
  {},
  { IsAdminOrManager: boolean },
  { at: 'MainFlow/WB_PlanningOverview', kind: 'DataAction' },
);
