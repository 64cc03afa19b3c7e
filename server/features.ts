// Every file that answers actions, one line each.
import './directory';
import './users/profile';
import './users/signIn';
import './users/stores';
import './settings/libraryActions';
import './patterns/notificationList';
import './patterns/smallAnswers';
import './patterns/uploads';
import './planning/availability';
import './planning/counters';
import './planning/features';
import './planning/leave';
import './planning/shiftAnswers';
import './planning/shiftRequests';
