import { failureMessage, listen, translate } from '#platform';
import { attempt } from '../attempt';
import type { Studio } from '../Studio';
import { createFileNames } from './createFileNames';
import { listOwnWorks } from './listOwnWorks';

export const createBackup = (studio: Studio) => ({
  /** Saves every work of the account as a file, one after another, and tells what is missing among them. Shows failures. */
  exportBackup: () =>
    attempt(studio, async () => {
      const { pages, services, state, store } = studio;
      if (state.backup) return;
      store.setState({ backup: { done: 0, total: 0 }, backupGaps: '' });
      const endWarning = listen(services.surroundings.events, { beforeunload: (event) => event.preventDefault() });
      const isCurrent = studio.account.watchAccount();
      try {
        const outcome = await saveWorks(studio, isCurrent);
        const backupGaps = describeGaps(outcome);
        if (isCurrent()) store.setState({ backupGaps });
        pages.notify(backupGaps || describeSuccess(outcome));
      } finally {
        endWarning();
        if (isCurrent()) store.setState({ backup: null });
      }
    }),
});

interface Outcome {
  saved: number;
  /** The titles of what isn't in the backup, as far as they are known. */
  missing: (string | undefined)[];
  /** Why the first of them isn't. */
  reason: string;
  isCloudMissing: boolean;
  /** The browser saves the files, and doesn't tell how that ends. */
  isDownload: boolean;
}

async function saveWorks(studio: Studio, isCurrent: () => boolean): Promise<Outcome> {
  const { works, isCloudMissing } = await listOwnWorks(studio, studio.state.account);
  const { length: total } = works;
  const nameFile = createFileNames();
  const outcome: Outcome = { saved: 0, missing: [], reason: '', isCloudMissing, isDownload: false };
  const miss = (failure: unknown, lost: typeof works) => {
    outcome.reason ||= failureMessage(failure);
    outcome.missing.push(...lost.map(({ title }) => title));
  };
  for (const [done, work] of works.entries()) {
    if (isCurrent()) studio.store.setState({ backup: { done, total } });
    const file = await work.read().catch((failure) => miss(failure, [work]));
    if (!file) continue;
    try {
      if (!isCurrent()) throw new Error('Аккаунт изменился.');
      const isDownload = (await studio.services.host.saveBlob(file.content, nameFile(file))) === 'download';
      // It asks with the second file.
      if (isDownload && !outcome.isDownload && total > 1)
        studio.pages.notify('Если браузер спросит, разрешите скачать все файлы.');
      outcome.isDownload = isDownload;
      outcome.saved += 1;
    } catch (failure) {
      // Whoever closes one of the host shell's dialogs doesn't want to see all others.
      miss(failure, works.slice(done));
      break;
    }
  }
  return outcome;
}

function describeSuccess({ saved, isDownload }: Outcome): string {
  if (!saved) return 'Нет проектов для резервного копирования';
  if (!isDownload || saved === 1) return 'Экспорт проектов завершён';
  return translate('Экспорт проектов завершён. Проверьте, все ли файлы скачались: {saved}.', { saved });
}

function describeGaps({ saved, missing, reason, isCloudMissing }: Outcome): string {
  const gaps: string[] = [];
  if (isCloudMissing) gaps.push(translate('Облако недоступно. В копии только работы с этого устройства.'));
  if (missing.length) {
    const named = missing.filter((title) => title !== undefined).slice(0, mostNamed);
    const works = named.map((title) => `«${title}»`);
    const count = missing.length - named.length;
    if (count) works.push(translate('ещё {count}', { count }));
    const total = saved + missing.length;
    gaps.push(
      translate(reason),
      translate('Сохранено {saved} из {total}. В копии нет: {works}.', { saved, total, works: works.join(', ') }),
    );
  }
  return gaps.join(' ');
}

/** More wouldn't fit on a phone. */
const mostNamed = 10;
