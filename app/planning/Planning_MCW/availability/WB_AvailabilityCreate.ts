/*
 * Configures the shared request form for offering extra work.
 */
import { requestForm } from '../forms/requestForm';

export const WB_AvailabilityCreate = requestForm('WB_AvailabilityCreate', {
  question: 'Wanneer kun je extra werken?',
  note: 'Je werkt pas extra als het in je rooster staat.',
});
