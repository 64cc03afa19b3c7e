import { GeneralConfigurationListStrRec } from '#app/libraries/DOvuri_Lib/records';
import { table } from '../core/database';

/** Every phone gets all of these, so none may hold a secret. */
export const GeneralConfiguration = table('GeneralConfiguration', GeneralConfigurationListStrRec, {
  numbered: true,
  indexes: [['Code']],
});
