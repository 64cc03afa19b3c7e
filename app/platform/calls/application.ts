/** Tells the server which application is running; settings that differ by application are filed under it. */
export const applicationKey = '9dbb3e48-e837-4649-aecd-eb54d02679c0';
