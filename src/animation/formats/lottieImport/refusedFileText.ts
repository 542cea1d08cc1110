import { translate } from '#platform';

/** What the user reads when `importLottie` has refused a file: the first reasons, and what to do instead where its layers are to blame. */
export function refusedFileText(errors: readonly string[]): string {
  const others = errors.length - mostReasons;
  return [
    translate('Файл не открыт.'),
    ...errors.slice(0, mostReasons),
    ...(others > 0 ? [translate('Другие причины: {count}', { count: others })] : []),
    ...(errors.some((reason) => reason.startsWith('«')) ? [translate('Такую анимацию можно добавить как видео.')] : []),
  ].join('\n');
}

const mostReasons = 2;
