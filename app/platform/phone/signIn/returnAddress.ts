/** On which the sign-in window says that it has done its work. */
export const returnChannel = 'velaro-signin';
