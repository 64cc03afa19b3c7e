/*
 * Shows the pictures and documents of one conversation as tiles and goes further back as the user
 * scrolls. The rows come from the store on the phone; scrolling appends a page to the array that
 * is shown, and `MaxRecords` grows along, so that a refresh reads back at least as many. Pressing
 * the options of a tile puts its row in `MessageOption`, which opens the one action sheet all
 * tiles share. The chosen button is then translated into a deletion, a notice or an event for the
 * parent.
 */
import { defineComponent, reactive, shallowRef } from 'vue';
import { Message_Options } from '#app/libraries/DOvuri_Pat/Message_Options';
import { ActionSheetCaller } from '#app/libraries/DOvuri_Pat/staticLists';
import { WB_ActionSheet } from '#app/libraries/DOvuri_Pat/WB_ActionSheet';
import { WB_ContentOptions_Layout } from '#app/libraries/DOvuri_Pat/WB_ContentOptions_Layout';
import { WB_Loading_DualRIng } from '#app/libraries/DOvuri_Pat/WB_Loading_DualRIng';
import { SkeletonRows, SourceView } from '#app/look/SourceView';
import { currentUserId, integer, longInteger, text } from '#app/platform';
import { event, inputs, useBlock, useSource } from '#app/platform/blocks/blocks';
import { ScrollEnd } from '#app/platform/blocks/ScrollEnd';
import { MessageKind, showMessage } from '#app/platform/screens/messages';
import type { LocalConversationMessageRec, LocalConversationRec } from '../../Chatting_MCS/records';
import { MessageType } from '../../Chatting_MCS/staticLists';
import { useConversationRow } from '../conversationRow';
import { ChatMessageOption_GetActionRequested } from '../messageOptions';
import { useOlderMessages } from '../olderMessages';
import { WB_ShowAttachmentGallery } from '../viewers/WB_ShowAttachmentGallery';
import { deleteFile } from './deleteFile';
import './files.css';
import {
  CONST_SetMaxRecordsForFileListGalery,
  GetMoreLocalConversationFiles,
  GetLocalConversationFiles as readFiles,
} from './queries';

/**
 * One number serves as the first limit and as the size of each further page: 18 files, then up to
 * 36.
 */
const pageSize = CONST_SetMaxRecordsForFileListGalery();

/** 0 for somebody else's document, which has no options. */
function sheetFor(
  { CreatedBy, MessageTypeId }: LocalConversationMessageRec,
  { IsUserPartOfConversation }: LocalConversationRec,
): number {
  const { chatGalleryOwn, chatOwnFileAfterLeaving } = ActionSheetCaller;
  // An own file has options with or without membership, but from different sheets. Of somebody
  // else's files only a picture has any.
  if (CreatedBy === currentUserId())
    return IsUserPartOfConversation ? chatGalleryOwn : chatOwnFileAfterLeaving;
  return MessageTypeId === MessageType.image ? ActionSheetCaller.chatGalleryOther : 0;
}

/** All pictures and documents of a conversation as tiles, newest first. */
export const WB_ListConversationFiles = defineComponent({
  name: 'WB_ListConversationFiles',
  props: {
    /** Any other number in `Refresh` reads the files again. */
    ...inputs({ ConversationId: longInteger, DesktopApplicationId: text, Refresh: integer }),
    OpenFile: event<[message: LocalConversationMessageRec]>(),
    FileDeleted: event<[MessageId: string]>(),
    ConversationMessageInfoClick: event<[MessageId: string, MessageTypeId: number, ElementId: string]>(),
  },
  setup(props) {
    const { own, raise } = useBlock(props, {
      OnParametersChanged: (): unknown => GetLocalConversationFiles.refresh(),
    });
    /** A sync behind it does not take away what the user has scrolled to. */
    let MaxRecords = pageSize;
    // The reader is a closure, so each refresh takes the conversation and `MaxRecords` as they are
    // at that moment.
    const GetLocalConversationFiles = useSource([], () => readFiles(own.ConversationId, MaxRecords));
    const conversation = useConversationRow(() => own.ConversationId);
    const hasMoreToCome = useOlderMessages(own.ConversationId, GetLocalConversationFiles.refresh);
    /** The file whose options are open. */
    const MessageOption = shallowRef<LocalConversationMessageRec>();

    async function OnScrollEnding() {
      const shown = GetLocalConversationFiles.data;
      const last = shown.at(-1);
      // Without a file there is nothing to go on from, so reaching the end of an empty list reads
      // nothing.
      if (!last) return;
      const more = await GetMoreLocalConversationFiles(last, pageSize);
      // Two calls can start from the same last file. With 18 shown, both ask for what follows the
      // 18th; the first answer appends its rows, so the second finds another file at the end and
      // is dropped instead of being shown twice.
      if (shown.at(-1) !== last) return; // asked twice
      shown.push(...more);
      // The limit only grows. With 18 shown and 18 more it becomes 36; if three are then deleted
      // and two older ones appended, 35 are shown and it stays 36.
      MaxRecords = Math.max(MaxRecords, shown.length);
    }
    function Handler_AttachmentOptionsClicked(MessageIdentifier: string) {
      MessageOption.value = GetLocalConversationFiles.data.find(({ Id }) => Id === MessageIdentifier);
    }
    function Screen_Reset_MessageOption_Vars() {
      MessageOption.value = undefined;
    }
    async function Handler_ActionsheetAttachmentOption(ButtonIndex: number) {
      // The row is taken out before the reset, because clearing `MessageOption` also closes the
      // sheet. The steps below work on this copy, so opening the options of another file meanwhile
      // does not change which one is meant.
      const file = MessageOption.value;
      Screen_Reset_MessageOption_Vars();
      if (!file) return;
      // A button index has meaning only together with its sheet, so the sheet is worked out by the
      // same `sheetFor` that chose the one on screen.
      const asked = ChatMessageOption_GetActionRequested(ButtonIndex, sheetFor(file, conversation.data));
      if (asked.IsDelete) {
        await Handler_FileDelete(file.Id);
        await raise(props.FileDeleted, file.Id);
      } else if (asked.IsDownload) showMessage('Deze functionaliteit is in ontwikkeling', MessageKind.info);
      else if (asked.IsMessageInfo) await raise(props.ConversationMessageInfoClick, file.Id, 0, '');
    }
    // Holds ids and not a single flag, since several deletions can be under way at once. It is
    // reactive so that adding or removing an id redraws the tiles.
    const deleting = reactive(new Set<string>());
    async function Handler_FileDelete(LocalConversationMessageId: string) {
      const { ConversationId: LocalConversationId, DesktopApplicationId } = own;
      deleting.add(LocalConversationMessageId);
      const file = { LocalConversationMessageId, LocalConversationId, DesktopApplicationId };
      // `finally` takes the mark away after a thrown error too; otherwise the ring would keep
      // turning in that tile. The error itself still travels on to the caller.
      const hasGone = await deleteFile(file).finally(() => deleting.delete(LocalConversationMessageId));
      if (!hasGone) return;
      // The rows are read after the wait and not before it, so files that a refresh or a further
      // page brought during the deletion are kept.
      const { data: shown } = GetLocalConversationFiles;
      GetLocalConversationFiles.data = shown.filter(({ Id }) => Id !== LocalConversationMessageId);
    }

    // While a file is being deleted the ring stands in place of its options button, so the same
    // deletion cannot be started again from the tile.
    const options = (file: LocalConversationMessageRec) =>
      deleting.has(file.Id) ? (
        <span class="icon-button">
          <WB_Loading_DualRIng class="ring-small" />
        </span>
      ) : (
        sheetFor(file, conversation.data) > 0 && (
          <Message_Options MessageIdentifier={file.Id} OptionClicked={Handler_AttachmentOptionsClicked} />
        )
      );
    const tile = (file: LocalConversationMessageRec) => (
      <WB_ContentOptions_Layout key={file.Id}>
        {{
          content: () => (
            <WB_ShowAttachmentGallery
              FileURL={file.FileURL}
              LQFileURL={file.LQFileURL}
              FileName={file.FileName}
              Size={file.Size}
              MessageTypeId={file.MessageTypeId}
              Click={() => raise(props.OpenFile, file)}
            />
          ),
          options: () => options(file),
        }}
      </WB_ContentOptions_Layout>
    );
    // No files yet has two faces: placeholder rows while older messages may still come, and the
    // empty text once none are expected. `ScrollEnd` has the number of files as its key, so a page
    // that adds files mounts a new one.
    return () => {
      const files = GetLocalConversationFiles.data;
      return (
        <>
          <SourceView
            source={GetLocalConversationFiles}
            isEmpty={files.length === 0 && !hasMoreToCome()}
            emptyText="Foto's en documenten uit dit gesprek komen hier te staan."
          />
          {files.length === 0 && hasMoreToCome() && <SkeletonRows />}
          <div class="chat-files">{files.map(tile)}</div>
          <ScrollEnd key={files.length} Reached={OnScrollEnding} />
          <WB_ActionSheet
            ActionSheetCallerId={MessageOption.value ? sheetFor(MessageOption.value, conversation.data) : 0}
            IsOpen={MessageOption.value !== undefined}
            Action={Handler_ActionsheetAttachmentOption}
            Cancel={Screen_Reset_MessageOption_Vars}
          />
        </>
      );
    };
  },
});
