/*
 * Fetches the shared documents, narrows them by the search word and hands them to two sections,
 * favourites and shared files. The source keeps the full answer, while two shallow refs hold what
 * fits the search; Handler_Search is the step that carries one into the other, after each answer,
 * each search and each changed star. Without a connection, an answer fetched earlier stays in
 * view, and only a library that was never fetched gives way to a notice.
 */
import { defineComponent, ref, shallowRef } from 'vue';
import type { FileStrRec } from '#app/documents/DocumentSharing_CS/records';
import { FileType } from '#app/documents/DocumentSharing_CS/staticLists';
import { unlessUnreachable } from '#app/libraries/DOvuri_Lib/failures';
import { Filter_ConditionFormat } from '#app/libraries/DOvuri_Lib/texts';
import { WB_LoaderPageOverlay } from '#app/libraries/DOvuri_Pat/WB_LoaderPageOverlay';
import { glide } from '#app/look/glide';
import { SearchField } from '#app/look/SearchField';
import { EmptyState, SourceView } from '#app/look/SourceView';
import { boolean, startingAt } from '#app/platform';
import { inputs, plain, useBlock, useSource } from '#app/platform/blocks/blocks';
import { bound } from '#app/platform/blocks/bound';
import './documents.css';
import { GetFiles as fetchFiles } from './serverActions';
import { WB_FilesSectionItem } from './WB_FilesSectionItem';

/** The library of shared documents, with its search. */
export const WB_FilesSectionList = defineComponent({
  name: 'WB_FilesSectionList',
  props: inputs({ IsOnline: startingAt(boolean, true) }),
  setup(props) {
    const { own } = useBlock(props);
    // The element whose contents glide when a star moves files between the sections.
    const sections = ref<HTMLElement>();
    const SearchKeyword = ref('');
    const Files_Loc = shallowRef<FileStrRec[]>([]);
    const FavoriteFiles_Loc = shallowRef<FileStrRec[]>([]);
    const GetFiles = useSource(fetchFiles.outputs(), () => fetchFiles({}), {
      after: Handler_Search,
      onDemand: !own.IsOnline,
      live: true,
    });

    function Handler_Search() {
      const fits = ({ FileName_Display: Text }: FileStrRec) =>
        Filter_ConditionFormat({ Text, Keyword: SearchKeyword.value });
      // Starts from the full answer each time, so that a shorter search word brings back files
      // that a longer one had left out.
      const { Files, FavoriteFiles } = plain(GetFiles.data);
      Files_Loc.value = Files.filter(fits);
      FavoriteFiles_Loc.value = FavoriteFiles.filter(fits);
    }
    function OnFavorited({ FileGUID }: FileStrRec, IsFavourite: boolean) {
      const answer = plain(GetFiles.data);
      // The change is written into the answer itself, because Handler_Search reads from there:
      // changing only the filtered lists would be lost at the next search.
      answer.Files = answer.Files.map((file) =>
        file.FileGUID === FileGUID ? { ...file, IsFavourite } : file,
      );
      // With files A, B and C of which B is marked, marking A gives the favourites A and B, in the
      // order of Files.
      answer.FavoriteFiles = answer.Files.filter((file) => file.IsFavourite);
      // an answer that was asked for before the tap would undo it
      if (GetFiles.isLoading) GetFiles.refresh().catch(unlessUnreachable);
      // Returned, so that the section that raised the event can wait for it before it drops its
      // wish. The `!` relies on the event coming from a section inside this element.
      return glide(sections.value!, Handler_Search);
    }

    // Judges what is left after the search. Files of another type do not count unless they are
    // favourites, since no section here shows them: a lone unmarked configFile leaves the library
    // empty.
    const isEmpty = () =>
      FavoriteFiles_Loc.value.length === 0 &&
      !Files_Loc.value.some((file) => file.FileTypeId === FileType.sharedFile);
    const library = () => {
      const common = { IsOnline: own.IsOnline, Favorited: OnFavorited };
      // An empty view has two causes: with a search word nothing matched, without one there is
      // nothing to show.
      const texts = SearchKeyword.value
        ? { emptyTitle: 'Niets gevonden', emptyText: 'Geen document heeft deze naam.' }
        : { emptyTitle: 'Nog geen documenten', emptyText: 'Deelt iemand iets met je, dan vind je het hier.' };
      return (
        <div ref={sections} class="files">
          <SourceView source={GetFiles} isEmpty={isEmpty()} rows={5} {...texts} />
          <WB_FilesSectionItem Files={FavoriteFiles_Loc.value} IsFavoritesSection {...common} />
          <WB_FilesSectionItem Files={Files_Loc.value} FileTypeToDisplay={FileType.sharedFile} {...common} />
        </div>
      );
    };
    return () => (
      <>
        <SearchField label="Zoek een document" {...bound(SearchKeyword, Handler_Search)} />
        {own.IsOnline || GetFiles.isFetched ? (
          library()
        ) : (
          <EmptyState title="Nog niets opgehaald" text="Je documenten komen zodra je weer verbinding hebt." />
        )}
        <div class="Loading">
          <WB_LoaderPageOverlay />
        </div>
      </>
    );
  },
});
