import { type AnimationProject, listAllLayers } from '#animation/document';
import { sameJson } from '#basics';

/** Whether somebody has changed or deleted since `before` what an edit made of that: its `after` can't be put on top of what there is `now`. */
export function isOvertaken(before: AnimationProject, after: AnimationProject, now: AnimationProject): boolean {
  const [old, edited, latest] = [before, after, now].map(partsById);
  return [...old].some(([id, part]) => {
    const [own, theirs] = [edited.get(id), latest.get(id)];
    if (!own || !theirs) return own !== theirs && !sameJson(own ?? theirs, part);
    return Object.keys({ ...part, ...own }).some(
      (field) => !sameJson(own[field], part[field]) && !sameJson(theirs[field], part[field]),
    );
  });
}

type Part = Readonly<Record<string, unknown>>;

/** The layers, and the compositions without them. Each animated property counts for itself. */
function partsById(project: AnimationProject): ReadonlyMap<string, Part> {
  const { compositions = [], updatedAt: _, ...main } = project;
  return new Map<string, Part>([
    ...[main, ...compositions].map(({ layers: _, ...frame }) => [frame.id, frame] as const),
    ...listAllLayers(project).map(({ tracks, ...layer }) => {
      const keys = Object.entries(tracks).map(([property, track]) => [`keys of ${property}`, track]);
      return [layer.id, { ...layer, ...Object.fromEntries(keys) }] as const;
    }),
  ]);
}
