// What the demonstration starts with, in the order of its making. Each feature makes its own, through the
// functions that its users call.
import { makeDemoChat } from './chat/demo';
import { makeDemoDocuments } from './documents/demo';
import { makeDemoFeed } from './feed/demo';
import { makeDemoHome } from './home/demo';
import { makeDemoSettings } from './libraries/demo';
import { makeDemoMedia } from './media/demo';
import { makeDemoPlanning } from './planning/demo';
import { makeDemoChoices } from './settings/demo';
import { makeDemoUsers } from './users/demo';

export const demonstration = [
  makeDemoSettings,
  makeDemoHome,
  makeDemoUsers,
  makeDemoMedia,
  makeDemoChat,
  makeDemoPlanning,
  makeDemoDocuments,
  makeDemoFeed,
  makeDemoChoices,
];
