import type { AnimationProject } from '#animation/document';
import { withTexts } from '#platform';

/** `newer` with what was done to `base` since. Nothing where that makes no valid project. */
export async function withEditsOnTop(
  base: AnimationProject,
  edited: AnimationProject,
  newer: AnimationProject,
): Promise<AnimationProject | undefined> {
  try {
    const { editsOnTop } = await withTexts(import('#collaboration/document'));
    return editsOnTop(base, edited, newer);
  } catch (failure) {
    console.warn('The edits stay a version of their own:', failure);
  }
}
