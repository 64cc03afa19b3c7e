/*
 * Finds a message's picture on the phone first and asks the server only when it is not there or
 * when the whole picture is wanted. The source holds either a blob, for which a local address is
 * made, or an authorised address; the render function draws whichever there is. A failure stays
 * until a tap, or a sync that ended after the fetch began, starts the same source again.
 */
import { defineComponent, ref, watch } from 'vue';
import { unlessUnreachable } from '#app/libraries/DOvuri_Lib/failures';
import { useContentAddress } from '#app/look/contentAddress';
import { boolean, logError, ServerFailure, text } from '#app/platform';
import { inputs, useBlock, useSource } from '#app/platform/blocks/blocks';
import { chance } from '#app/platform/calls/chance';
import { fetchFile } from '#app/platform/calls/fetchFile';
import { isOnline } from '#app/platform/phone/network';
import { keepPicture, keptPicture } from '../../Chatting_MCS/pictures';
import { GetFileURLAzureAuth } from './serverActions';
import { WB_ChatEmptyImage } from './WB_ChatEmptyImage';
import { WB_ShowImageOrBroken } from './WB_ShowImageOrBroken';

interface Picture {
  small?: Blob;
  /** The authorised address of the whole picture. */
  whole?: string;
  IsURLBroken?: boolean;
}

/** The picture of a message: its small copy, which then stays on the phone, or whole and zoomable. */
export const StoredPicture = defineComponent({
  name: 'StoredPicture',
  props: inputs({ FileURL: text, LQFileURL: text, IsFullSize: boolean }),
  setup(props) {
    const { own } = useBlock(props, { OnParametersChanged: (): unknown => GetPicture.refresh() });
    let taken = '';
    const GetPicture = useSource<Picture>({}, async () => {
      // Noted before the first await, so that a sync that ends during the fetch makes a
      // difference.
      taken = chance();
      const { FileURL, LQFileURL, IsFullSize } = own;
      if (!FileURL) return {};
      const small = await keptPicture(LQFileURL || FileURL);
      if (small && !IsFullSize) return { small };
      // For a full-size picture that cannot be reached, the kept small copy is drawn instead. It
      // still counts as failed, because `whole` is missing, so a later try can bring the whole
      // one.
      return (await fromServer(FileURL, LQFileURL).catch(unlessUnreachable)) ?? { small };
    });
    const smallAddress = useContentAddress(() => GetPicture.data.small);
    const address = () => GetPicture.data.whole || smallAddress.value;

    async function fromServer(FileURL: string, LQFileURL: string): Promise<Picture> {
      const { ImageURL, ImageURLLQ, IsURLBroken } = await GetFileURLAzureAuth({ FileURL, LQFileURL });
      // A whole picture is passed on as an address and is not stored on the phone.
      if (IsURLBroken || own.IsFullSize) return { whole: ImageURL, IsURLBroken };
      try {
        const small = await fetchFile(ImageURLLQ || ImageURL);
        // Not awaited: a picture that cannot be stored is drawn all the same. The key must be the
        // one that keptPicture is asked for above.
        keepPicture(LQFileURL || FileURL, small).catch((error) => logError('StoredPicture', error));
        return { small };
      } catch (error) {
        // An answer of failure marks the picture as broken; a lost connection is thrown on and
        // leaves the empty sign.
        if (error instanceof ServerFailure) return { IsURLBroken: true };
        throw error;
      }
    }

    /** Of a picture that could not be drawn. */
    const isBroken = ref(false);
    // Serves as the key of the image block: a new number builds that block anew, which forgets the
    // address it has marked as failed.
    const tries = ref(0);
    function hasFailed() {
      const { whole, IsURLBroken } = GetPicture.data;
      if (!own.FileURL || GetPicture.isLoading) return false;
      return IsURLBroken || isBroken.value || !(own.IsFullSize ? whole : address());
    }
    function tryAgain() {
      if (!hasFailed()) return;
      isBroken.value = false;
      tries.value += 1;
      return GetPicture.refresh();
    }
    const tapped = { onClick: tryAgain };
    // Fails with chance 4 while a sync has made it 5: they differ, so it tries again and takes 5.
    // If that fails too, 5 equals 5 and it rests until the next sync, so there is no endless loop.
    watch(() => hasFailed() && chance() !== taken, tryAgain);

    return () => {
      const { IsURLBroken } = GetPicture.data;
      if (!address() && !IsURLBroken)
        return <WB_ChatEmptyImage ShowLoading={isOnline() && GetPicture.isLoading} {...tapped} />;
      return (
        <WB_ShowImageOrBroken
          key={tries.value}
          ImageURL={address()}
          IsURLBroken={IsURLBroken}
          IsZoomable={own.IsFullSize}
          Broken={() => {
            isBroken.value = true;
          }}
          {...tapped}
        />
      );
    };
  },
});
