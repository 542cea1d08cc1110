/*
 * Loads the Lottie reader when it is first needed and turns its result into a project or an error.
 */
import type { AnimationProject } from '#animation/document';
import type { Editor } from '../Editor';
import { importers } from './importers';

/** A Lottie animation, or a Telegram sticker as bytes, as a project. */
export async function readLottie(
  { screen }: Editor,
  input: string | Uint8Array,
  title?: string,
): Promise<AnimationProject> {
  // The entry is optional; without it the call gives undefined, which becomes a readable error.
  const reader = await importers.lottie?.();
  if (!reader) throw new Error('Lottie и стикеры Telegram пока нельзя добавить в открытый проект.');
  const { project, warnings, errors } = await reader.importLottie(input, { ...(title && { title }) });
  // Errors matter only when there is no project; warnings are shown and the project still comes
  // back.
  if (!project) throw new Error(errors.join(' '));
  if (warnings.length) screen.notify(warnings.join(' '));
  return project;
}
