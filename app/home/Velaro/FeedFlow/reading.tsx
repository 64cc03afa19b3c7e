// What the feed and the page of a post both do.
import { ref } from 'vue';
import { WB_LoaderPageOverlay } from '#app/libraries/DOvuri_Pat/WB_LoaderPageOverlay';
import { navigateTo, Transition } from '#app/platform/screens/navigation';
import { CONST_ApplicationName, CONST_DesktopApplicationName } from '../constants';

export const applications = () => ({
  ApplicationId: CONST_ApplicationName(),
  DesktopApplicationId: CONST_DesktopApplicationName(),
});

export const openLikes = (of: { StoreId: number; PostId: number; TotalLikesCount: number }) =>
  navigateTo('/Velaro/PostLikeDetail', of, { transition: Transition.slideFromBottom });

/** A veil lies over the screen while a document of a post is fetched. */
export function useFileLoading() {
  const IsFileLoading = ref(false);
  function Handler_IsFileLoading(IsLoading: boolean) {
    IsFileLoading.value = IsLoading;
  }
  return {
    fileEvents: {
      FileLoading: () => Handler_IsFileLoading(true),
      FileLoadFinished: () => Handler_IsFileLoading(false),
    },
    fileVeil: () => IsFileLoading.value && <WB_LoaderPageOverlay />,
  };
}
