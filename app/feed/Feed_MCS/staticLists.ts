import { staticList } from '#app/platform';

export const PostType = staticList({
  /** Written within a store. */
  storeInternal: { Label: 'Winkel' },
  /** Sent to stores, each of which decides whether to post it. */
  iCTCommunication: { Label: 'ICT' },
  headquarterCommunication: { Label: 'Hoofdkantoor' },
});

export const PostContentType = staticList({
  message: { Label: 'Bericht' },
  survey: { Label: 'Poll' },
});

export const PostAttachmentType = staticList({
  image: { Label: 'Afbeelding' },
  file: { Label: 'Document' },
  video: { Label: 'Video' },
});

/** Whom an entry of an audience names. */
export const PostSharingOption = staticList({
  store: { Label: 'Winkel' },
  conversation: { Label: 'Kanaal' },
  role: { Label: 'Rol' },
  department: { Label: 'Afdeling' },
});

/** What a store did with a post that it was sent. */
export const PostSharingStatus = staticList({
  waitingToBePosted: { Label: 'Wacht op plaatsing', CSSClass: 'tag--post-sharing-waiting' },
  posted: { Label: 'Geplaatst', CSSClass: 'tag--post-sharing-posted' },
  markedAsRead: { Label: 'Gelezen', CSSClass: 'tag--post-sharing-read' },
  deleted: { Label: 'Verwijderd', CSSClass: 'tag--post-sharing-deleted' },
});

export const PostSharingRequestTypeId = staticList({
  allStores: { Label: 'Alle winkels' },
  storeSelection: { Label: 'Gekozen winkels' },
});

/** The tabs of the feed. */
export const FeedViewType = staticList({
  storeFeed: { Label: 'Winkel' },
  communicationFeed: { Label: 'Communicatie' },
});

/** What a store can switch on. */
export const FeedSetting = staticList({
  postCreation: {
    Label: 'Berichten plaatsen',
    Description: 'Medewerkers plaatsen berichten op het nieuws van de winkel.',
    DefaultValue: true,
  },
});

// declared without members: nothing names any
export const FeedSettingCheckBox = staticList({});
export const EventListener = staticList({});
