import { WB_IconCircle } from '#app/libraries/DOvuri_Pat/WB_IconCircle';
import { Icon } from '#app/platform/blocks/Icon';
import { answerIcons } from '../shared/answerIcons';

/** The user's own answer, at the right of a row. */
export const answerCircle = (answer: 'accepted' | 'rejected') => (
  <WB_IconCircle ExtendedClass={`icon-circle--shift-request-${answer}`}>
    {{ icon: () => <Icon name={answerIcons[answer]} /> }}
  </WB_IconCircle>
);
