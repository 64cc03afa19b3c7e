import type { OptionUserStrRec } from './records';

/** Picks the option with this `Order`; nothing is sent yet. */
export function chooseOption(options: OptionUserStrRec[], Order: number) {
  const SurveyOptions = options.map((option) => ({ ...option, IsSelected: option.Order === Order }));
  const SelectedOption = SurveyOptions.findLast(({ IsSelected }) => IsSelected)?.OptionId ?? 0;
  return { SurveyOptions, SelectedOption };
}
