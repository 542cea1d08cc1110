/** Designs of different scopes may have the same id. */
export function designRecordKey(scope: string, id: string): string {
  return JSON.stringify([scope, id]);
}
