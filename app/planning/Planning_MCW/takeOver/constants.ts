/** On whose behalf an answer or a decision is sent. */
export const ApplicationId = 'Velaro';

export const ShiftRequestCreateOrUpdateException = 'Velaro.ShiftRequestCreateOrUpdateException';
