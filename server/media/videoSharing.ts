// Whether a store's staff may send videos, in the chat and in the news.
import { boolean, longInteger, record, text } from '#app/platform';
import { Refusal } from '../core/actions';
import { table } from '../core/database';

/** A feature is on in a store until a row here says otherwise. */
const StoreFeatureToggle = table(
  'StoreFeatureToggle',
  record('StoreFeatureToggle', { StoreId: longInteger, Toggle: text, IsOn: boolean }),
  { key: ['StoreId', 'Toggle'] },
);
const Toggle = 'videoSharing';

export async function isVideoSharingEnabled(StoreId: number): Promise<boolean> {
  const row = await StoreFeatureToggle.first((q) =>
    q.where('StoreId', '=', StoreId).where('Toggle', '=', Toggle),
  );
  return row?.IsOn ?? true;
}

export const setVideoSharing = (StoreId: number, IsOn: boolean) =>
  StoreFeatureToggle.createOrUpdate({ StoreId, Toggle, IsOn });

/** Before a new video is taken. */
export async function mustShareVideo(StoreId: number) {
  if (!(await isVideoSharingEnabled(StoreId))) throw new Refusal("In deze winkel kun je geen video's delen.");
}
