import type { RemoteDesignInfo } from '../cloud/RemoteDesignInfo';
import type { DesignDocument, DesignRecord } from './DesignDocument';
import { designRecordKey } from './designRecordKey';
import { localDesignRecord, remoteDesignRecord } from './designRecordRules';
import { listDesigns, updateFromCloud } from './designStore';
import { lastInStep } from './lastInStep';
import { withEditsOnTop } from './withEditsOnTop';

/** How the cloud is asked for a design, and for how many seconds it has had its version, if it also had the one with the date `from`. */
export interface CloudDesigns {
  download(id: string): Promise<{ document: DesignDocument; version: number }>;
  age(id: string, from: string): Promise<number | undefined>;
}

/** Keeps the cloud's version of a design; under edits that the user has begun only since it was there, where it would be in conflict with them. */
export function takeUnderEdits(
  scope: string,
  { document, version }: Awaited<ReturnType<CloudDesigns['download']>>,
  age: CloudDesigns['age'],
): Promise<void> {
  const { id } = document;
  return lastInStep.takeUnderEdits({
    key: designRecordKey(scope, id),
    askAge: (inStep) => age(id, inStep.document.updatedAt),
    update: (change) => updateFromCloud(id, scope, (stored) => change(stored) ?? undefined),
    stateOf: (stored) => stored.document.updatedAt,
    take: (stored) => remoteDesignRecord(document, scope, version, stored),
    async join(inStep, edited) {
      const joined = await withEditsOnTop(inStep.document, edited.document, document);
      return joined && ((taken) => localDesignRecord(joined, scope, taken));
    },
  });
}

/** The same for whatever the cloud's list has in a newer version than somebody has just edited. */
export async function takeListedUnderEdits(
  scope: string,
  listed: readonly RemoteDesignInfo[],
  { download, age }: CloudDesigns,
): Promise<void> {
  const versions = new Map(listed.map(({ id, version }) => [id, version]));
  for (const design of await listDesigns(scope)) {
    const { id, baseVersion = 0 } = design;
    const askAge = (inStep: DesignRecord) => age(id, inStep.document.updatedAt);
    const isNewer = (versions.get(id) ?? 0) > baseVersion;
    if (isNewer && (await lastInStep.find(designRecordKey(scope, id), design, askAge)))
      await takeUnderEdits(scope, await download(id), age);
  }
}
