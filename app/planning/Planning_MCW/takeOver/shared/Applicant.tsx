/*
 * Draws the head of a request: picture, name and shortened department of the applicant, followed
 * by a speech bubble if there are words to show. An undefined or empty text leaves the bubble out
 * altogether.
 */
import type { FunctionalComponent } from 'vue';
import { Format_DisplayLongName } from '#app/libraries/DOvuri_Lib/texts';
import { Avatar } from '#app/look/Avatar';
import { CONST_MaxCharForDepartments } from '../../constants';
import '../takeOver.css';

interface Props {
  UserName: string;
  Image: Uint8Array;
  Department: string;
  /** What the applicant wrote with the request. */
  says?: string;
}

/** Who asks, at the head of a request. */
export const Applicant: FunctionalComponent<Props> = ({ UserName, Image, Department, says }) => (
  <>
    <div class="applicant">
      <Avatar Name={UserName} Image={Image} size={64} />
      <h2>{UserName}</h2>
      <p>{Format_DisplayLongName({ Text: Department, MaxChar: CONST_MaxCharForDepartments() })}</p>
    </div>
    {says && (
      <div class="bubble-line applicant-says">
        <p class="bubble bubble-text">{says}</p>
      </div>
    )}
  </>
);
// The interface is gone at run time, so Vue needs the names listed here; a new prop has to be
// added in both places.
Applicant.props = ['UserName', 'Image', 'Department', 'says'];
