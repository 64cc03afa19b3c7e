import { staticList } from '#app/platform';

export const OutOfOfficeMessageType = staticList({
  dayOff: { Label: 'Ik ben vandaag vrij' },
  holiday: { Label: 'Ik ben met vakantie' },
  training: { Label: 'Ik volg een training' },
  /** The user writes the message. */
  manual: { Label: 'Eigen bericht' },
});

/** In signs; it stands in the header of a colleague's conversation. */
export const longestOwnMessage = 200;
