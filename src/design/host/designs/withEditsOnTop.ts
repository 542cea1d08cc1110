import type { SceneGraph } from '#design/scene';
import { withTexts } from '#platform';
import type { DesignDocument } from './DesignDocument';
import { timeOfDesignEdit } from './timeOfDesignEdit';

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
    return { ...newer, bytes, title, updatedAt: timeOfDesignEdit(edited.updatedAt > newer.updatedAt ? edited : newer) };
  } catch (failure) {
    console.warn('The edits stay a version of their own:', failure);
  }
}

async function readyTexts(graph: SceneGraph) {
  const [{ prepareTexts }, { createTexts, exportTextShaping }, { loadNodeFontsAndReport }] = await Promise.all([
    import('../shell/prepareTexts'),
    withTexts(import('#design/render')),
    withTexts(import('#design/text')),
  ]);
  await prepareTexts();
  // Nobody waits for a canvas here, and texts would have the sizes of boxes.
  const pages = graph.getPages().map(({ id }) => id);
  await loadNodeFontsAndReport(graph, pages);
  return { runtime: await exportTextShaping(graph), texts: await createTexts() };
}
