export const designDatabaseName = 'frestovane-designs';

/** Whether designs were ever stored on this device, without what reads them. False where the browser doesn't tell. */
export async function mayHaveDesigns(): Promise<boolean> {
  const databases = 'databases' in indexedDB ? await indexedDB.databases() : [];
  return databases.some(({ name }) => name === designDatabaseName);
}
