/*
 * Fills the tables behind the onboarding and the version check with demonstration data. The steps
 * come from a fixed list whose order settles their numbers, and the versions from package.json,
 * one for each device type.
 */
import { App_VersionNumberRec } from '#app/home/MobileForceInstallManager_Ext/records';
import { Utils_SplitVersion } from '#app/home/MobileForceInstallManager_Ext/versionText';
import { OnboardingStepRec } from '#app/home/Velaro_Onboarding_MCW/records';
import { version } from '../../package.json';
import { App_VersionNumber, OnboardingStep } from './tables';
import { deviceTypes } from './versions';

/**
 * Each entry holds the icon, the two halves of the title and the description, in that order.
 */
const steps = [
  ['storefront', 'Alles van je winkel', 'op één plek', 'Nieuws, chat, je rooster en documenten.'],
  [
    'chat',
    'Even overleggen',
    'met je team',
    'Stuur een bericht, een foto of een bestand aan een collega of de hele afdeling.',
  ],
  [
    'calendar_today',
    'Je rooster',
    'altijd bij je',
    'Bekijk je diensten, vraag verlof aan of neem een dienst over.',
  ],
  [
    'notifications',
    'Jij kiest',
    'wat je hoort',
    'Zet meldingen aan voor wat je belangrijk vindt en geniet van je vrije dag.',
  ],
];

export async function makeDemoHome() {
  await OnboardingStep.createOrUpdateAll(
    steps.map(([MaterialIcon_IconNameId, TitleFirst, TitleSecond, Description], i) =>
      OnboardingStepRec({
        Id: i + 1,
        Label: TitleSecond,
        Order: i + 1,
        Is_Active: true,
        MaterialIcon_IconNameId,
        TitleFirst,
        TitleSecond,
        Description,
      }),
    ),
  );
  // The version is stored as text and as a number, both from the same source, so that they cannot
  // differ. Each row counts as released and as the last one.
  for (const Device_Type of Object.values(deviceTypes)) {
    await App_VersionNumber.create(
      App_VersionNumberRec({
        Device_Type,
        VersionNumber: version,
        VersionInteger: Utils_SplitVersion(version).Number,
        IsLastVersion: true,
        IsReleased: true,
      }),
    );
  }
}
