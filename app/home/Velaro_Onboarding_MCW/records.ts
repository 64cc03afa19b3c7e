/*
 * Describes an onboarding step twice, as the screens show it and as the phone keeps it, both built
 * on the same four texts.
 */
import { integer, type RecordOf, record, staticListRec, text } from '#app/platform';

/**
 * A field added here reaches both records, and with them the answer of the sync.
 */
const shown = { MaterialIcon_IconNameId: text, TitleFirst: text, TitleSecond: text, Description: text };

/** A page that explains the app to a new user. */
export const OnboardingStepRec = staticListRec('OnboardingStepRec', shown);
export type OnboardingStepRec = RecordOf<typeof OnboardingStepRec>;

export const LocalOnboardingStepRec = record('LocalOnboardingStepRec', {
  Id: integer,
  Label: text,
  Order: integer,
  ...shown,
});
export type LocalOnboardingStepRec = RecordOf<typeof LocalOnboardingStepRec>;
