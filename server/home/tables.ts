/*
 * Ties two record types to database tables, through which this folder's actions read their steps
 * and versions.
 */
import { App_VersionNumberRec } from '#app/home/MobileForceInstallManager_Ext/records';
import { OnboardingStepRec } from '#app/home/Velaro_Onboarding_MCW/records';
import { table } from '../core/database';

export const OnboardingStep = table('OnboardingStep', OnboardingStepRec);
export const App_VersionNumber = table('App_VersionNumber', App_VersionNumberRec, { numbered: true });
