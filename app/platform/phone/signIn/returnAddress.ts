/** Stands in `localStorage` once the sign-in window has done its work. */
export const returnMark = 'velaro-signin';
