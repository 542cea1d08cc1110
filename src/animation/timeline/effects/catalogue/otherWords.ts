/** By which words people look for an effect or a movement that is called otherwise, in the languages of the studio. */
export function otherWords(id: string): string {
  return table[id]?.keywords ?? '';
}

const table: Readonly<Record<string, { keywords: string }>> = {
  'linear-wipe': {
    keywords: 'letters typewriter typing буква буквы печать печатная машинка літера літери друк друкарська машинка',
  },
  pulse: { keywords: 'flicker blink flash мигание мигать мерцание моргание блимання блимати мерехтіння' },
  fade: { keywords: 'flicker blink flash мигание мигать моргание блимання блимати' },
};
