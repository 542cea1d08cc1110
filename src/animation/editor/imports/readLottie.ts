import type { AnimationProject } from '#animation/document';
import { withTexts } from '#platform';
import type { Editor } from '../Editor';

/** A Lottie animation, or a Telegram sticker as bytes, as a project. */
export async function readLottie(
  { screen }: Editor,
  input: string | Uint8Array,
  title?: string,
): Promise<AnimationProject> {
  const { importLottie, refusedFileText } = await withTexts(import('#animation/formats'));
  const { project, warnings, errors } = importLottie(input, { ...(title && { title }) });
  if (!project) throw new Error(refusedFileText(errors));
  if (warnings.length) screen.notify(warnings.join('\n'));
  return project;
}
