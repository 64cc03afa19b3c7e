import { defineComponent, watch } from 'vue';
import { boolean, text } from '#app/platform';
import { inputs, useBlock, useSource } from '#app/platform/blocks/blocks';
import { isOnline } from '#app/platform/phone/network';
import { unlessOffline } from '../unlessOffline';
import { GetFileURLAzureAuth as authorise } from './serverActions';
import { WB_ChatEmptyImage } from './WB_ChatEmptyImage';
import { WB_ShowImageOrBroken } from './WB_ShowImageOrBroken';

/** The picture of a message, from an address that the server has authorised: its small copy, or whole and zoomable. */
export const StoredPicture = defineComponent({
  name: 'StoredPicture',
  props: inputs({ FileURL: text, LQFileURL: text, IsUploading: boolean, IsFullSize: boolean }),
  setup(props) {
    const { own } = useBlock(props, { OnParametersChanged: (): unknown => GetFileURLAzureAuth.refresh() });
    const GetFileURLAzureAuth = useSource(authorise.outputs(), async () => {
      const { FileURL, LQFileURL } = own;
      const answer = FileURL && (await unlessOffline(() => authorise({ FileURL, LQFileURL })));
      return answer || authorise.outputs();
    });
    watch(
      isOnline,
      (online) => online && !GetFileURLAzureAuth.data.ImageURL && GetFileURLAzureAuth.refresh(),
    );

    return () => {
      const { ImageURL, ImageURLLQ, IsURLBroken } = GetFileURLAzureAuth.data;
      if (!ImageURL && !IsURLBroken)
        return (
          <WB_ChatEmptyImage ShowLoading={isOnline() && (GetFileURLAzureAuth.isLoading || own.IsUploading)} />
        );
      return (
        <WB_ShowImageOrBroken
          ImageURL={own.IsFullSize ? ImageURL : ImageURLLQ || ImageURL}
          IsURLBroken={IsURLBroken}
          IsZoomable={own.IsFullSize}
        />
      );
    };
  },
});
