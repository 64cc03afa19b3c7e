// Feedback messages: text, never markup, on a card under the header that outlives the screen that asked for it.
import { defineComponent, type FunctionalComponent, shallowReactive, Transition } from 'vue';
import { Icon } from '../blocks/Icon';
import { staticList } from '../records/staticLists';

export const MessageKind = staticList({
  info: { Id: 0 },
  success: { Id: 1 },
  warning: { Id: 2 },
  error: { Id: 3 },
});

const shown = shallowReactive({
  text: '',
  kind: 0,
  extraClasses: '',
  closeOnClick: true,
  onTap: undefined as (() => unknown) | undefined,
  failure: undefined as Error | undefined,
  isAside: false,
  number: 0,
});
let timer: ReturnType<typeof setTimeout> | undefined;

const staysFor = (kind: number) => (kind === MessageKind.success ? 3000 : 6000);

export function showMessage(
  text: string,
  kind: number,
  {
    extraClasses = '',
    closeOnClick = true,
    milliseconds = staysFor(kind),
    onTap = undefined as (() => unknown) | undefined,
    failure = undefined as Error | undefined,
    /** It is not about what the user does here, and stays while they go on with that. */
    isAside = false,
  } = {},
) {
  clearTimeout(timer);
  // two calls that fail alike are one message, not a second one over the first
  const number = text === shown.text ? shown.number : shown.number + 1;
  Object.assign(shown, { failure, isAside, text, kind, extraClasses, closeOnClick, onTap, number });
  timer = setTimeout(closeMessage, milliseconds);
}
export const showSuccess = (text: string) => showMessage(text, MessageKind.success);
export const showError = (text: string, isAside = false) => showMessage(text, MessageKind.error, { isAside });
export const showFailure = (text: string, failure: Error) =>
  showMessage(text, MessageKind.error, { failure });
export const showWarning = (text: string) => showMessage(text, MessageKind.warning);
/** Closes whatever message shows. */
export function closeMessage() {
  clearTimeout(timer);
  shown.text = '';
}
/** The user goes on: closes what told of the time before, and a message aside only if just that is done again. */
export function closeOldMessage(isDoneAgain = false) {
  if (isDoneAgain || !shown.isAside) closeMessage();
}
/** What the user reads now, "" when nothing shows. */
export const messageShown = () => shown.text;
/** The same, when it tells of this failure or of its like. */
export const messageAbout = ({ message }: Error) => (shown.failure?.message === message ? shown.text : '');

const icons = ['info', 'check_circle', 'warning', 'error'];
const looks = ['info', 'success', 'warning', 'error'];

type CardProps = { text: string; kind: number; class?: unknown; onClick?: () => void };
export const MessageCard: FunctionalComponent<CardProps> = ({ text, kind }) => (
  <button type="button" class={['message', `message-${looks[kind]}`]}>
    <Icon name={icons[kind]} size={22} />
    <span>{text}</span>
  </button>
);
MessageCard.props = ['text', 'kind'];

function tapped() {
  if (shown.closeOnClick) closeMessage();
  return shown.onTap?.();
}

export const MessageHost = defineComponent({
  name: 'MessageHost',
  setup: () => () => (
    <div class="message-host" role={shown.kind === MessageKind.error ? 'alert' : 'status'}>
      <Transition name="message" onBeforeLeave={(card) => card.setAttribute('aria-hidden', 'true')}>
        {() =>
          shown.text && (
            <MessageCard
              key={shown.number}
              text={shown.text}
              kind={shown.kind}
              class={shown.extraClasses}
              onClick={tapped}
            />
          )
        }
      </Transition>
    </div>
  ),
});
