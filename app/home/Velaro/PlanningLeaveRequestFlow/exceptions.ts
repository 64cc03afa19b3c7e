export const LeaveRequestCreateOrUpdateException = 'Velaro.LeaveRequestCreateOrUpdateException';
