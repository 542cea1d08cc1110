import { saveBlob } from '#platform';

const fileName = 'Frestovane-Editor-Plugin-Guide.md';

/** Hands out what one needs to know to write a plugin. */
export async function savePluginGuide(): Promise<void> {
  const answer = await fetch(new URL(`./downloads/${fileName}`, document.baseURI));
  // Some hosts answer with the studio's own page where a file is missing.
  if (!answer.ok || answer.headers.get('Content-Type')?.includes('text/html')) throw new Error('Гайд недоступен.');
  await saveBlob(await answer.blob(), fileName);
}
