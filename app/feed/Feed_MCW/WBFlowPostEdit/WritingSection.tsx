import { type FunctionalComponent, toRef } from 'vue';
import { longestTitle } from '#app/feed/Feed_MCS/postRules';
import type { PostEditStrRec } from '#app/feed/Feed_MCS/records';
import { Avatar } from '#app/look/Avatar';
import { bound } from '#app/platform/blocks/bound';

interface Props {
  /** Its title and text are written in place. */
  post: PostEditStrRec;
  isReadOnly: boolean;
  onTyping: (IsFocus: boolean) => unknown;
}

const textId = 'PostMessageTextArea';

/** A title is one line: the key for a new one leads on to the text. */
function leaveTitle(key: KeyboardEvent) {
  if (key.key !== 'Enter' || key.isComposing) return;
  key.preventDefault();
  document.getElementById(textId)?.focus();
}

/** The author, the title and the text. Both fields grow with what stands in them. */
export const WritingSection: FunctionalComponent<Props> = ({ post, isReadOnly, onTyping }) => {
  const field = (name: 'Title' | 'Text', placeholder: string) => ({
    ...bound(toRef(post.Post, name)),
    placeholder: isReadOnly ? '' : placeholder,
    rows: 1,
    readonly: isReadOnly,
    onFocus: () => onTyping(!isReadOnly),
    onBlur: () => onTyping(false),
  });
  return (
    <div class="section margin-top0 post-edit-writing">
      <div class="post-edit-author">
        <Avatar Name={post.User_Name} Image={post.UserAvatar_BinaryData} />
        {post.User_Name}
      </div>
      <div class="post-edit-field post-edit-title" data-text={post.Post.Title}>
        <textarea
          id="TextArea_Title"
          aria-label="Titel"
          maxlength={longestTitle}
          enterkeyhint="next"
          onKeydown={leaveTitle}
          {...field('Title', 'Titel')}
        />
      </div>
      <div class="post-edit-field post-edit-text" data-text={post.Post.Text}>
        <textarea id={textId} aria-label="Bericht" {...field('Text', 'Wat wil je delen?')} />
      </div>
    </div>
  );
};
WritingSection.props = ['post', 'isReadOnly', 'onTyping'];
