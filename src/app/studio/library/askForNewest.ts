import type { CloudShelf } from '../../device/mergeRemoteProjects';
import type { AccountContext } from '../AccountContext';
import type { Studio } from '../Studio';
import { cloudShelf, designShelf } from './cloudShelf';
import { compareDesigns } from './compareDesigns';

/** One project or design whose newest version is wanted here. */
export interface Question {
  id: string;
  context: AccountContext;
  userId: string;
  isMissing: boolean;
  isCurrent(): boolean;
  /** Whether it lies open by now, and may have been edited. */
  isOpen(): boolean;
  /** Waits until this device knows what became of all that it sent of it: that would pass for somebody else's. */
  untilSent(): Promise<void>;
  /** Hears that the cloud has a newer version, which is on its way, or none any more. */
  expectNewer(): void;
}

/** Takes over what the cloud has of a project, by the same rules as a comparison of all. What is open gets saved before. */
export async function askForProject(studio: Studio, question: Question, list: CloudShelf['list']): Promise<void> {
  const { id, context, userId, isCurrent, isOpen, untilSent, expectNewer } = question;
  const { device } = studio.services;
  const cloud = cloudShelf(studio.services, userId);
  const letUserFinish = async () => {
    if (isOpen()) await studio.projects.saveAtRest();
  };
  let isWanted = true;
  /** What was deleted elsewhere stays for as long as somebody looks at it. What the cloud lost with a backup goes up again. */
  const noteMissing = (unknown: unknown) => {
    isWanted = !isOpen() || (Array.isArray(unknown) && unknown.includes(id));
  };
  const shelf: CloudShelf = {
    ...cloud,
    async findMissing(states) {
      const missing = await cloud.findMissing(states);
      if (missing) noteMissing(missing.unknown);
      return missing;
    },
    async list(...copies) {
      const answer = await list(...copies);
      await untilSent();
      const listed = findListed(answer, id);
      if (!listed) {
        noteMissing(Object(answer).unknown);
        expectNewer();
      }
      if (listed?.project) await letUserFinish();
      return answer;
    },
    async get(...copy) {
      await letUserFinish();
      expectNewer();
      const answer = await cloud.get(...copy);
      await letUserFinish();
      return answer;
    },
  };
  await device.compareProjects(context.scope, shelf, () => isWanted && isCurrent(), id);
}

/** What the server's list says of a project, with its content where the server can't leave that out. */
function findListed(answer: unknown, id: string): { project?: unknown } | undefined {
  const { projects } = Object(answer);
  return Array.isArray(projects) ? projects.find((project) => Object(project).id === id) : undefined;
}

/** The same for a design. */
export async function askForDesign(studio: Studio, question: Question): Promise<void> {
  const { id, context, userId, isMissing, isCurrent, isOpen, expectNewer } = question;
  const compared = await compareDesigns(studio, question, id);
  const listed = compared?.designs.find((design) => design.id === id);
  const stored = compared?.local.find((design) => design.id === id);
  if (!listed || stored?.dirty || !(isMissing || listed.version > (stored?.baseVersion ?? 0))) return;
  const letUserFinish = async () => {
    if (isOpen()) await studio.state.designFlush?.(true);
  };
  await letUserFinish();
  expectNewer();
  const designs = await studio.rooms.load('designLibrary');
  const shelf = designShelf(studio.services.server, designs, userId);
  const newest = await shelf.download(id);
  await letUserFinish();
  if (isCurrent()) await designs.takeUnderEdits(context.scope, newest, shelf.age);
}
