// Vant's own Dutch texts, with the parts of its calendar and its pulled list that read oddly put right.
import texts from 'vant/es/locale/lang/nl-NL';

export const vantTexts = {
  ...texts,
  confirm: 'Klaar',
  loading: 'Laden…',
  vanCalendar: {
    start: 'Van',
    end: 'Tot',
    title: 'Kies een datum',
    weekdays: ['Zo', 'Ma', 'Di', 'Wo', 'Do', 'Vr', 'Za'],
    monthTitle: (year: number, month: number) =>
      new Date(year, month - 1).toLocaleDateString('nl-NL', { month: 'long', year: 'numeric' }),
    rangePrompt: (most: number) => `Kies niet meer dan ${most} dagen`,
  },
  vanPullRefresh: { pulling: 'Trek om te vernieuwen', loosing: 'Laat los om te vernieuwen' },
};
