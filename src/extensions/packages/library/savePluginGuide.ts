import { loadDownload, saveBlob } from '#platform';

const fileName = 'Frestovane-Editor-Plugin-Guide.md';

/** Hands out what one needs to know to write a plugin. */
export async function savePluginGuide(): Promise<void> {
  await saveBlob(await loadDownload(fileName, 'Гайд недоступен.'), fileName);
}
