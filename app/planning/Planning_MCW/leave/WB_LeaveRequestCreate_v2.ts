/*
 * A requestForm for leave; only its name, question and note are its own.
 */
import { requestForm } from '../forms/requestForm';

export const WB_LeaveRequestCreate_v2 = requestForm('WB_LeaveRequestCreate_v2', {
  question: 'Hoeveel vrij wil je?',
  note: 'Je leidinggevende ziet je aanvraag pas nadat je die in de volgende stap verstuurt.',
});
