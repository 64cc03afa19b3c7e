import {
  binary,
  boolean,
  integer,
  longInteger,
  type RecordOf,
  record,
  startingAt,
  text,
} from '#app/platform';

/** The signed-in user, as the server last answered. */
export const LocalUser_KOVARec = record('LocalUser_KOVARec', {
  Id: integer,
  Name: text,
  BinaryDataAvatar: binary,
  MimeType: text,
  PhoneNumber: text,
  /** Colleagues may see the phone number. */
  IsPhoneNumberPublic: boolean,
  HasAcceptedTermsAndCondition: boolean,
  HasDoneMobileOnboarding: boolean,
});
export type LocalUser_KOVARec = RecordOf<typeof LocalUser_KOVARec>;

/** The codes of the features whose alerts can be muted. */
export const LocalDoNotDisturbFeatureCodesRec = record('LocalDoNotDisturbFeatureCodesRec', {
  Id: longInteger,
  ALL_FeatureCode: startingAt(text, 'ALL'),
  ConvChannel_FeatureCode: startingAt(text, 'CONVCHANNEL'),
  ConvGroup_FeatureCode: startingAt(text, 'CONVGROUP'),
  ConvOneOnOne_FeatureCode: startingAt(text, 'CONV1ON1'),
  FeedPostReaction_FeatureCode: startingAt(text, 'FEEDPOSTREACTION'),
  Planning_FeatureCode: startingAt(text, 'PLANNING'),
});
export type LocalDoNotDisturbFeatureCodesRec = RecordOf<typeof LocalDoNotDisturbFeatureCodesRec>;
