import type { FunctionalComponent } from 'vue';
import { Format_FileSize } from '#app/libraries/DOvuri_Lib/files';
import { Icon } from '#app/platform/blocks/Icon';
import './viewers.css';

/** What stands for a document: a sign, its name and its size. Its parent puts them in a line or under each other. */
export const DocumentFace: FunctionalComponent<{ FileName: string; Size: number }> = ({ FileName, Size }) => (
  <>
    <span class="icon-circle">
      <Icon name="description" />
    </span>
    <span class="chat-document-text">
      <bdi class="chat-document-name">{FileName}</bdi>
      <span class="xs text2">{Format_FileSize(Size)}</span>
    </span>
  </>
);
DocumentFace.props = ['FileName', 'Size'];
