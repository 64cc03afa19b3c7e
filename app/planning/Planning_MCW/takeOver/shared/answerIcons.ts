/**
 * Maps the answers accepted, rejected and pending to icon names.
 */
export const answerIcons = { accepted: 'check', rejected: 'clear', pending: 'hourglass_empty' };
