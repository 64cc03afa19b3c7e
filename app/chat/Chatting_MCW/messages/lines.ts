// How the messages of the list are drawn: which of them stand for a group of pictures, and where a day begins.
import { MessageStatus } from '#app/libraries/DOvuri_Pat/staticLists';
import { MessageType } from '../../Chatting_MCS/staticLists';
import type { ChatRec } from '../records';

export interface Line {
  message: ChatRec;
  /** False for the pictures of a group that another row stands for. */
  isDrawn: boolean;
  ShowDay: boolean;
  /** The listed pictures of the collage that it stands for, newest first; none for any other message. */
  pictures?: ChatRec[];
}

export const isDeleted = (message: ChatRec): boolean =>
  message.LocalConversationMessageMessageStatusId === MessageStatus.delete;

export const isProcessing = (message: ChatRec): boolean =>
  message.LocalConversationMessageMessageStatusId === MessageStatus.processing;

/** A text has no file to wait for: the server does not have it yet. */
export const isOnItsWay = (message: ChatRec): boolean =>
  isProcessing(message) && message.ConversationMessageTypeId === MessageType.text;

/** Its file has been under way for more than five whole minutes. */
export const isStuck = (message: ChatRec, now: number): boolean =>
  isProcessing(message) && Math.floor((now - Date.parse(message.ConversationMessageCreatedOn)) / 60_000) > 5;

/** One whose file has not come stands by itself. */
const groupOf = (message: ChatRec): string => (isProcessing(message) ? '' : message.GroupImageGUID);

export function linesOf(ChatList: ChatRec[]): Line[] {
  const groups = new Map<string, ChatRec[]>();
  for (const message of ChatList) {
    const guid = groupOf(message);
    if (guid) groups.set(guid, [...(groups.get(guid) ?? []), message]);
  }
  const lines = ChatList.map((message): Line => {
    const group = groups.get(groupOf(message)) ?? [message];
    const left = group.filter((picture) => !isDeleted(picture));
    const isDrawn = message === (left[0] ?? group[0]);
    return { message, isDrawn, ShowDay: false, pictures: isDrawn && left.length > 1 ? left : undefined };
  });
  const drawn = lines.filter((line) => line.isDrawn);
  drawn.forEach((line, i) => {
    line.ShowDay =
      line.message.ConversationMessageCreatedOnDate !==
      drawn[i + 1]?.message.ConversationMessageCreatedOnDate;
  });
  return lines;
}

/** The lines of each page, by a name that it keeps. */
export type Pages = Map<string, Line[]>;

const isSame = (a: Line, b: Line) =>
  a.message === b.message &&
  a.isDrawn === b.isDrawn &&
  a.ShowDay === b.ShowDay &&
  a.pictures?.length === b.pictures?.length &&
  (a.pictures ?? []).every((picture, i) => picture === b.pictures?.[i]);

/** A row stays in the page that it came with. A page that has not changed stays the same list, and is left alone. */
export function pagesOf(lines: Line[], starts: ReadonlySet<string>, before?: Pages): Pages {
  let page: Line[] = [];
  const pages: Pages = new Map([['newest', page]]);
  for (const line of lines) {
    const id = line.message.ConversationMessageId;
    if (starts.has(id)) {
      page = [];
      pages.set(id, page);
    }
    page.push(line);
  }
  for (const [name, fresh] of pages) {
    const old = before?.get(name);
    if (old?.length === fresh.length && old.every((line, i) => isSame(line, fresh[i]))) pages.set(name, old);
  }
  return pages;
}
