import type { ServerProject } from '#cloud';
import { projectKey } from './LocalProjectRecord';
import { lastInStep } from './lastInStep';
import { updateLocalProject } from './localProjects';
import { localSaveRecord, stateOf } from './projectRecordRules';
import { withEditsOnTop } from './withEditsOnTop';

/** Makes `take`, which keeps a version of the cloud; under edits that the user has begun only since it was there, where it would be in conflict with them. */
export function takeUnderEdits(
  scope: string,
  { id, project }: ServerProject,
  take: Parameters<typeof updateLocalProject>[2],
  askAge: Parameters<typeof lastInStep.find>[2],
): Promise<void> {
  return lastInStep.takeUnderEdits({
    key: projectKey(scope, id),
    askAge,
    update: (change) => updateLocalProject(scope, id, change),
    stateOf,
    take,
    async join(inStep, edited) {
      const joined = await withEditsOnTop(inStep.project, edited.project, project);
      return joined && ((taken) => localSaveRecord(joined, scope, taken));
    },
  });
}
