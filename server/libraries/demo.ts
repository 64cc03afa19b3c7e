/*
 * Fills the general settings with values for a demonstration. Each setting is a short row of code,
 * Dutch name and value; makeDemoSettings turns these into records, lets the kind of value decide
 * which field it goes into, and stores them together. The codes must match those by which the app
 * and the server ask.
 */
import { GeneralConfigurationListStrRec } from '#app/libraries/DOvuri_Lib/records';
import { ValueType } from '#app/libraries/DOvuri_Lib/staticLists';
import { now } from '#app/platform';
import { GeneralConfiguration } from './tables';

/**
 * The long type names share a beginning, which is put in front of the three newer kinds; the three
 * older ones are added whole.
 */
const office = ['wordprocessingml.document', 'spreadsheetml.sheet', 'presentationml.presentation']
  .map((kind) => `application/vnd.openxmlformats-officedocument.${kind}`)
  .concat('application/msword', 'application/vnd.ms-excel', 'application/vnd.ms-powerpoint');

/** Code, what it is, and its value. */
const demoSettings: [string, string, string | number][] = [
  ['ENVIRONMENT', 'Omgeving', 'DEVELOPMENT'],
  ['GENERICERRORMESSAGE', 'Algemene foutmelding', 'Er ging iets mis. Probeer het later nog eens.'],
  [
    'GENERICCOMMERRORMSG',
    'Foutmelding zonder verbinding',
    'Er is geen verbinding. Controleer je internet en probeer het nog eens.',
  ],
  ['KOVAIMAGEMAXSIZE', 'Grootste afbeelding in MB', 10],
  ['KOVAIMGMIMEWHITELIST', 'Soorten afbeeldingen', 'image/jpeg, image/png'],
  ['KOVAIMGEXTWHITELIST', 'Extensies van afbeeldingen', '.jpg of .png'],
  ['KOVAVIDEOMAXSIZE', 'Grootste video in MB', 100],
  ['KOVAVIDMIMEWHITELIST', "Soorten video's", 'video/mp4, video/quicktime'],
  ['KOVAVIDEOTRANSFNAME', "Omzetting van video's", 'VelaroHls'],
  ['KOVAFILEMAXSIZE', 'Grootste document in MB', 20],
  ['KOVADOCMIMEWHITELIST', 'Soorten documenten', ['application/pdf', ...office].join(', ')],
  ['KOVADOCEXTWHITELIST', 'Extensies van documenten', '.pdf, .docx, .xlsx of .pptx'],
  ['CONSENTSTATEMENT1', 'Eerste akkoord', 'Ik ga akkoord met de gebruiksvoorwaarden van Velaro.'],
  ['CONSENTSTATEMENT2', 'Tweede akkoord', 'Ik heb gelezen hoe Velaro met mijn gegevens omgaat.'],
  ['JOBAPP_SCHEME_IOS', 'Vacature-app op iOS', 'vorawerk://'],
  ['JOBAPP_SCHEME_ANDROID', 'Vacature-app op Android', 'nl.vora.werk'],
  ['JOBAPP_URL', 'Vacature-app op het web', 'https://werk.vora.test'],
];

export async function makeDemoSettings() {
  // A number and a text have fields of their own: 100 for the largest video goes into NumberValue,
  // 'VelaroHls' into TextValue, each with the matching type. All rows get the present moment, so a
  // phone that synchronised earlier receives them.
  const rows = demoSettings.map(([Code, Name, value]) =>
    GeneralConfigurationListStrRec({
      Code,
      Name,
      ...(typeof value === 'number'
        ? { NumberValue: value, ValueTypeId: ValueType.number }
        : { TextValue: value, ValueTypeId: ValueType.text }),
      UpdatedOn: now(),
    }),
  );
  await GeneralConfiguration.createOrUpdateAll(rows);
}
