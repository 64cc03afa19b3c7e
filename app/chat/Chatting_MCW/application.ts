/** The name by which the server's chat knows this app. */
export const ApplicationId = 'Velaro';
