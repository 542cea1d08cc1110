/** One of the files that lie beside the page for people to take. `missing` is what they read where there is none. */
export async function loadDownload(fileName: string, missing: string): Promise<Blob> {
  const answer = await fetch(new URL(`./downloads/${fileName}`, document.baseURI));
  // Some hosts answer with the studio's own page where a file is missing.
  if (!answer.ok || answer.headers.get('Content-Type')?.includes('text/html')) throw new Error(missing);
  return answer.blob();
}
