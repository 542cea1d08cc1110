/*
 * Loads the importer on demand and turns its result into a project or a thrown error: a missing
 * project means refusal, with the reasons in `errors`, while warnings are passed to `tell` only
 * for a project that came through.
 */
import type { AnimationProject } from '#animation/document';
import { withTexts } from '#platform';
import type { ImportWork } from './importIntoView';

/** A Lottie animation, or a Telegram sticker as bytes, as a project. */
export async function readLottie(
  { tell }: Pick<ImportWork, 'tell'>,
  input: string | Uint8Array,
  title?: string,
): Promise<AnimationProject> {
  const { importLottie, refusedFileText } = await withTexts(import('#animation/formats'));
  const { project, warnings, errors } = importLottie(input, { ...(title && { title }) });
  if (!project) throw new Error(refusedFileText(errors));
  for (const warning of warnings) tell(warning);
  return project;
}
