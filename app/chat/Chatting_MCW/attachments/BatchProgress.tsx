import type { FunctionalComponent } from 'vue';
import { Icon } from '#app/platform/blocks/Icon';
import './attachments.css';
import type { Attachment, Batch } from './batches';
import { isPicture, isVideo } from './checks';

/** Of one file: 0 to 1. What has left the app may still wait in the phone: the rest comes with the server's answer. */
const partOf = ({ IsSent, Progress }: Attachment) =>
  IsSent ? 1 : Progress?.total ? (0.8 * Progress.sent) / Progress.total : 0;

export function stateOf({ files, isRunning }: Batch): string {
  const left = files.filter((file) => !file.IsSent).length;
  if (files.length > 1 && isRunning) return `${files.length - left} van ${files.length} foto's verstuurd`;
  const [{ MimeType }] = files;
  const what = isPicture(MimeType) ? 'Foto' : isVideo(MimeType) ? 'Video' : 'Bestand';
  return `${left > 1 ? `${left} foto's` : what} ${isRunning ? 'wordt verstuurd' : 'niet verstuurd'}`;
}

/** How far files that were sent off have come; nothing before the first try. */
export const BatchProgress: FunctionalComponent<{ batch: Batch }> = ({ batch }) => {
  const { files, isRunning } = batch;
  if (!isRunning && !files.some((file) => file.Id)) return null;
  return (
    <span class="batch-progress">
      {!isRunning && <Icon name="warning" size={20} class="batch-warning" />}
      {stateOf(batch)}
      {isRunning && (
        <progress
          max={files.length}
          value={files.reduce((sum, file) => sum + partOf(file), 0)}
          aria-label="Verstuurd"
        />
      )}
    </span>
  );
};
BatchProgress.props = ['batch'];
