import type { AnimationProject } from '#animation/document';
import type { AnimationEditorState } from '../AnimationEditorState';

/** What the user has to know when others, or another window, have taken the edited composition away. Nothing while it merely lies elsewhere. */
export function leftComposition(
  { project, compositionId }: Pick<AnimationEditorState, 'project' | 'compositionId'>,
  next: AnimationProject,
): string | undefined {
  if (compositionId === null) return undefined;
  if (!next.compositions?.some(({ id }) => id === compositionId)) return 'Эту композицию удалили. Открыта главная.';
  return shownWithin(project).has(compositionId) && !shownWithin(next).has(compositionId)
    ? 'Проект больше не показывает эту композицию. Она осталась в списке композиций.'
    : undefined;
}

/** The compositions that the main one shows, be it within others. */
function shownWithin({ layers, compositions = [] }: AnimationProject): ReadonlySet<string> {
  const shown = new Set<string>();
  const follow = (held: AnimationProject['layers']): void => {
    for (const { compositionId } of held) {
      if (compositionId === undefined || shown.has(compositionId)) continue;
      shown.add(compositionId);
      follow(compositions.find(({ id }) => id === compositionId)?.layers ?? []);
    }
  };
  follow(layers);
  return shown;
}
