/*
 * Fetches one of three fixed files, checks that something usable arrived, saves it and returns a
 * translated message; failures are thrown for the caller to word.
 */
import { loadDownload, saveBlob, translate } from '#platform';

/** What people can take along, by the button that offers it. */
const downloads = {
  bridge: { file: 'Frestovane-Figma-Bridge.zip', type: 'application/zip', label: 'Плагин Figma' },
  guide: { file: 'Frestovane-Plugin-Guide.md', type: 'text/markdown;charset=utf-8', label: 'Гайд' },
  starter: { file: 'starter.vuxplugin.json', type: 'application/json', label: 'Шаблон дополнения' },
} as const;

export type BridgeDownload = keyof typeof downloads;

/** Saves a file and gives what to tell about it. */
export async function saveDownload(name: BridgeDownload): Promise<string> {
  const { file, type, label } = downloads[name];
  const content = await loadDownload(file, 'Файл сейчас недоступен. Попробуйте ещё раз.');
  // An empty file is refused for all three. Only the archive is also checked for 'PK', with which
  // ZIP files begin, so an error page in its place fails.
  const isWhole = content.size > 0 && (name !== 'bridge' || (await content.slice(0, 2).text()) === 'PK');
  if (!isWhole) throw new Error('Не удалось загрузить файл целиком. Попробуйте ещё раз.');
  // Wrapped anew so that the type comes from the table above.
  const outcome = await saveBlob(new Blob([content], { type }), file);
  const v0 = translate(label);
  return outcome === 'saved'
    ? translate('{v0}: файл сохранён.', { v0 })
    : translate('{v0}: скачивание началось.', { v0 });
}
