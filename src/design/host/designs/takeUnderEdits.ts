import type { SceneGraph } from '#design/scene';
import { withTexts } from '#platform';
import type { RemoteDesignInfo } from '../cloud/RemoteDesignInfo';
import type { DesignDocument, DesignState } from './DesignDocument';
import { updateDesignRecord } from './designDatabase';
import { keepDesignPicture } from './designPictures';
import { designRecordKey } from './designRecordKey';
import { localDesignRecord, remoteDesignRecord } from './designRecordRules';
import { getDesign, lastInStep, listDesigns } from './designStore';

/** By their dates, the states that this page has from the cloud, with what the user had just done on top where that was so. */
const cloudStates = new Set<string>();

/** Whether a state of a design came from another device, and not from another window of this one. */
export const isFromCloud = ({ updatedAt }: DesignDocument): boolean => cloudStates.has(updatedAt);

/** How the cloud is asked for a design, and for how many seconds it has had its version, if it also had the one with the date `from`. */
export interface CloudDesigns {
  download(id: string): Promise<{ document: DesignDocument; version: number }>;
  age(id: string, from: string): Promise<number | undefined>;
}

/**
 * Keeps the cloud's version of a design, unless that would be a conflict with edits that the user has begun only since it
 * was there: they came back and went on before this device had it, and it is taken under them.
 */
export async function takeUnderEdits(
  scope: string,
  { document, version }: Awaited<ReturnType<CloudDesigns['download']>>,
  age: CloudDesigns['age'],
): Promise<void> {
  const { id } = document;
  const key = designRecordKey(scope, id);
  cloudStates.add(document.updatedAt);
  for (let isOvertaken = true; isOvertaken; ) {
    const stored = await getDesign(id, scope);
    const isParted = stored && remoteDesignRecord(document, scope, version, stored).conflict;
    const before = isParted && (await findInStep(scope, stored, id, age));
    const joined = before && (await withEditsOnTop(before.document, stored.document, document));
    await updateDesignRecord(id, scope, (now) => {
      isOvertaken = now?.document.updatedAt !== stored?.document.updatedAt;
      if (isOvertaken) return;
      if (!now || !joined) return remoteDesignRecord(document, scope, version, now);
      const taken = remoteDesignRecord(document, scope, version, { ...now, dirty: false });
      lastInStep.noteEdit(key, taken);
      return localDesignRecord(joined, scope, taken);
    });
    // It shows what was here before. The editor makes a new one.
    if (!isOvertaken && stored && (joined || !stored.dirty)) await keepDesignPicture(id, scope);
  }
}

const findInStep = (scope: string, copy: DesignState, id: string, age: CloudDesigns['age']) =>
  lastInStep.find(designRecordKey(scope, id), copy, ({ document }) => age(id, document.updatedAt));

/** The same for whatever the cloud's list has in a newer version than somebody has just edited. */
export async function takeListedUnderEdits(
  scope: string,
  listed: readonly RemoteDesignInfo[],
  { download, age }: CloudDesigns,
): Promise<void> {
  const versions = new Map(listed.map(({ id, version }) => [id, version]));
  for (const design of await listDesigns(scope)) {
    const isNewer = (versions.get(design.id) ?? 0) > (design.baseVersion ?? 0);
    if (isNewer && (await findInStep(scope, design, design.id, age)))
      await takeUnderEdits(scope, await download(design.id), age);
  }
}

async function readyTexts(graph: SceneGraph) {
  const [{ prepareTexts }, { exportTextShaping }] = await Promise.all([
    import('../shell/prepareTexts'),
    withTexts(import('#design/render')),
  ]);
  await prepareTexts();
  return exportTextShaping(graph);
}

/** `newer` with what was done to `base` since. Nothing where that makes no design that opens. */
export async function withEditsOnTop(
  base: DesignDocument,
  edited: DesignDocument,
  newer: DesignDocument,
): Promise<DesignDocument | undefined> {
  try {
    const { designWithEdits } = await withTexts(import('#design/formats'));
    const bytes = await designWithEdits(base.bytes, edited.bytes, newer.bytes, readyTexts);
    const title = edited.title === base.title ? newer.title : edited.title;
    const joined = { ...newer, bytes, title, updatedAt: new Date().toISOString() };
    cloudStates.add(joined.updatedAt);
    return joined;
  } catch (failure) {
    console.warn('The edits stay a version of their own:', failure);
  }
}
