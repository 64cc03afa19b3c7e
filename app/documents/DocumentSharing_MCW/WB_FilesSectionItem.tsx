/*
 * Filters the files it is given into one section and draws each as a row that opens the document,
 * with a star to mark it. The list belongs to the parent: a star only asks the server and then
 * raises Favorited, after which the parent passes in new files and the filter runs again. Until
 * then the user's wish is kept here and drawn over the stored state.
 */
import { defineComponent, reactive, ref, shallowRef } from 'vue';
import { FileStrRec } from '#app/documents/DocumentSharing_CS/records';
import { FileType } from '#app/documents/DocumentSharing_CS/staticLists';
import { isAccepted } from '#app/libraries/DOvuri_Lib/failures';
import { WB_ListItemContentRow_v2 } from '#app/libraries/DOvuri_Pat/WB_ListItemContentRow_v2';
import { WB_Section } from '#app/libraries/DOvuri_Pat/WB_Section';
import { boolean, integer, list, shared, startingAt } from '#app/platform';
import { event, inputs, plain, useBlock } from '#app/platform/blocks/blocks';
import { Icon } from '#app/platform/blocks/Icon';
import { LongList } from '#app/platform/blocks/LongList';
import { fileSize } from '#app/platform/fileSize';
import { fileKind } from './fileKinds';
import { LoadingHide, LoadingShow } from './loading';
import { openDocument } from './opening';
import { GetDownloadUsingBrowserFlag, Wrapper_SetFavourite } from './serverActions';
import { variables } from './variables';

/** A section of the library: the favourites among its files, or those of one type. Without any it shows nothing. */
export const WB_FilesSectionItem = defineComponent({
  name: 'WB_FilesSectionItem',
  props: {
    ...inputs({
      Files: shared(list(FileStrRec)),
      IsFavoritesSection: boolean,
      FileTypeToDisplay: integer,
      /** Offline nothing can be opened or marked. */
      IsOnline: startingAt(boolean, true),
    }),
    /** The file as it was, and the state that is now stored. */
    Favorited: event<[FileStr: FileStrRec, IsFavourite: boolean]>(),
  },
  setup(props) {
    const { own, raise } = useBlock(props, { OnInitialize, OnParametersChanged });
    const FilteredFiles = shallowRef<FileStrRec[]>([]);
    /** The file that is being opened, "" when there is none. */
    const IsShow = ref('');
    /** What the user wants while the server has not answered: it shows at once. */
    const wanted = reactive(new Map<string, boolean>());

    // The files are filtered in `finally`, so the section is filled even when the flag cannot be
    // fetched; the failure itself still goes on to the caller.
    async function OnInitialize() {
      try {
        const answer = await GetDownloadUsingBrowserFlag({});
        variables.DownloadUsingBrowser = answer.GetDownloadUsingBrowserFlag;
      } finally {
        OnParametersChanged();
      }
    }
    // A favourites section looks at the mark alone and ignores FileTypeToDisplay, so a marked file
    // can stand both there and in the section of its type.
    function OnParametersChanged() {
      const { IsFavoritesSection, FileTypeToDisplay } = own;
      FilteredFiles.value = plain(own.Files).filter((file) =>
        IsFavoritesSection ? file.IsFavourite : file.FileTypeId === FileTypeToDisplay,
      );
    }

    async function Handler_SetFavourite(FileStr: FileStrRec, IsFavourite: boolean) {
      const { FileGUID } = FileStr;
      // One request per file at a time: a second tap before the answer is ignored, so two answers
      // cannot cross.
      if (wanted.has(FileGUID)) return;
      wanted.set(FileGUID, IsFavourite);
      try {
        const answer = await Wrapper_SetFavourite({ FileGUID, IsFavourite });
        // Awaited, so that the parent has taken in the new state before the wish is dropped below;
        // otherwise the star could fall back to the old state for a moment.
        if (isAccepted(answer)) await raise(props.Favorited, FileStrRec.copy(FileStr), IsFavourite);
      } finally {
        // Also after a refusal or an error: with the wish gone, the star shows the file's stored
        // state again.
        wanted.delete(FileGUID);
      }
    }

    function ShowloaderOnClick(FileGUID: string) {
      IsShow.value = FileGUID;
      LoadingShow();
    }
    function HideloaderOnClick() {
      LoadingHide();
      IsShow.value = '';
    }
    async function OnClick_File({ FileGUID }: FileStrRec) {
      // One document at a time within this section; a second tap would otherwise start another
      // opening under the same loader.
      if (IsShow.value) return;
      ShowloaderOnClick(FileGUID);
      try {
        await openDocument(FileGUID);
      } finally {
        // In `finally`, since a failed opening would otherwise leave the loader up and this
        // section deaf to taps.
        HideloaderOnClick();
      }
    }

    const star = (file: FileStrRec) => {
      // `??` and not `||`, because `false` is a wish too: for a marked file that is being
      // unmarked, `false || true` would keep the star lit.
      const isOn = wanted.get(file.FileGUID) ?? file.IsFavourite;
      return (
        <button
          type="button"
          class={['icon-button', 'file-star', isOn && 'active']}
          aria-label={`Favoriet: ${file.FileName_Display}`}
          aria-pressed={isOn}
          disabled={!own.IsOnline}
          onClick={() => Handler_SetFavourite(file, !isOn)}
        >
          <Icon name={isOn ? 'star' : 'star_border'} />
        </button>
      );
    };
    const row = (file: FileStrRec) => {
      // The kind comes from the address, which ends in the file's own name; the displayed name
      // need not have an extension.
      const { short, name } = fileKind(file.FileURL);
      return (
        <WB_ListItemContentRow_v2
          class={!own.IsOnline && 'unavailable'}
          Click={own.IsOnline ? () => OnClick_File(file) : undefined}
        >
          {{
            // Hidden from screen readers, as the line below the title already names the kind in
            // words.
            left: () => (
              <span class={['file-tile', `file-tile-${short}`]} aria-hidden="true">
                {short}
              </span>
            ),
            title: () => file.FileName_Display,
            content: () => `${name} · ${fileSize(file.FileSize)}`,
            right: () => star(file),
          }}
        </WB_ListItemContentRow_v2>
      );
    };
    return () =>
      FilteredFiles.value.length > 0 && (
        <WB_Section HasTitle>
          {{
            title: () => (own.IsFavoritesSection ? 'Favorieten' : FileType.row(own.FileTypeToDisplay)?.Label),
            content: () => <LongList rows={FilteredFiles.value} draw={row} />,
          }}
        </WB_Section>
      );
  },
});
