import type { Role } from '#app/platform';

/** Whoever manages the versions of the apps; the phone itself never asks for it. */
export const MobileForceInstallManager: Role = {
  roleName: 'MobileForceInstallManager',
  identity: 'x3PqLw7sRk-dTy5mVb9ZcA*n8HfJe2uQ_G4oXr6WiKs1Q',
  exception: 'NotMobileForceInstallManager',
};
