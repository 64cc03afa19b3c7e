// Every file that answers actions, one line each.
import './users/profile';
import './users/signIn';
import './users/stores';
import './settings/libraryActions';
