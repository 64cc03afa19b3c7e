/** What the runtime says about inputs, about a start that fails, and about new versions of the app's files. */
export const languageResources = {
  'Validation.Mandatory': 'Required field!',
  'Validation.Integer': 'Integer expected!',
  'Validation.LongInteger': 'Integer expected!',
  'Validation.Decimal': 'Decimal expected!',
  'Validation.Currency': 'Currency expected!',
  'Validation.Date': 'Date expected!',
  'Validation.Time': 'Time expected!',
  'Validation.DateTime': 'DateTime expected!',
  'Validation.Text': 'Text expected!',
  'Validation.PhoneNumber': 'Phone Number expected!',
  'Validation.Email': 'Email expected!',
  UpgradeComplete: '',
  'AppInitError.Generic': 'Er is een error opgetreden tijdens het updaten van de app, herstart de app.',
  'AppInitError.Resources': 'Er is een error opgetreden tijdens het updaten van de app, herstart de app. ',
  'AppInitError.DataModel':
    'Er is iets foutgegaan met het automatisch updaten van de app. Herstart de app om opnieuw te proberen. Als dit niet lukt, verwijder de app en installeer hem opnieuw. We moeten dan wel je lokale data opnieuw ophalen.',
  UpgradeRequired: 'Er staan verbeteringen klaar, klik hier om ze automatisch aan de app toe te voegen.',
  UpgradeRequiredDataLoss:
    'Er staan verbeteringen klaar, klik hier om ze automatisch aan de app toe te voegen. Data die niet opgeslagen is zal verloren gaan.',
};
