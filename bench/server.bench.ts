/*
 * Compares saving, listing and searching on two servers that differ only in how much others have
 * stored there. openServer gives each a folder of its own, writes the others' rows straight into
 * the database and the asking account's projects through the API, then returns the requests to be
 * measured. They go through `inject`, so no port is opened and no network is in the times.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type AnimationProject, createLayer, createProject } from '#animation/document';
import { createServer } from '../server/createServer';
import { openDatabase } from '../server/database/openDatabase';
import type { Comparison } from './Comparison';

const full = await openServer(2000);
const empty = await openServer(20);

export default [
  {
    what: 'keep an edit on a server with 1 GB of work',
    run: full.save,
    reference: { what: 'the same with 10 MB', run: empty.save },
    goal: 1.5,
  },
  {
    what: 'list an account among 1 GB of work',
    run: full.list,
    reference: { what: 'the same with 10 MB', run: empty.list },
    goal: 1.5,
  },
  {
    what: 'search 2,000 works, and list the own and saved ones',
    run: full.search,
    reference: { what: 'the same with 20', run: empty.search },
    goal: 1.5,
  },
] satisfies Comparison[];

/** Others have so many projects of half a megabyte there, each of them published, and the one who asks has twenty small ones. */
async function openServer(othersProjects: number) {
  const dataFolder = mkdtempSync(join(tmpdir(), 'frestovane-bench-'));
  // An exit handler can't wait for anything, so the folder is removed synchronously.
  process.once('exit', () => rmSync(dataFolder, { recursive: true }));
  // A connection beside the server's own, which fills the tables without a request for each row
  // and is closed before anything is measured.
  const database = openDatabase(dataFolder);
  const server = await createServer({ dataFolder, origins: [], needsReview: false, hasTestSwitches: true });
  // Gives what later requests need: the cookies for all of them, and the token in a header for
  // those that write.
  const signIn = async (name: string) => {
    const answer = await server.inject({ method: 'POST', url: '/test/sign-in', payload: { name } });
    const cookies = Object.fromEntries(answer.cookies.map(({ name, value }) => [name, value]));
    return { cookies, headers: { 'X-CSRF-Token': answer.json().csrfToken }, userId: answer.json().user.id };
  };

  const { userId: otherId } = await signIn('Somebody');
  // The first parameter is the count and the second the owner. With 2,000 the numbers run from 1
  // to 2,000, and 2,000 blobs of 500,000 bytes make 1 GB.
  database
    .prepare(`
      WITH RECURSIVE number (k) AS (SELECT 1 UNION ALL SELECT k + 1 FROM number WHERE k < ?)
      INSERT INTO projects (userId, id, version, project) SELECT ?, 'project ' || k, 1, randomblob(500000) FROM number`)
    .run(othersProjects, otherId);
  // Publishes every project in the table, so it has to run before Anna's are put there, or hers
  // would be published too. The searched text is the id, such as "project 7", which holds no
  // "cat".
  database.exec(`
    INSERT INTO publications (id, kind, authorId, sourceId, status, title, description, searchText, details, content)
      SELECT id, 'work', userId, id, 'approved', id, '', id, '{}', randomblob(20000) FROM projects`);
  database.close();

  const { cookies, headers } = await signIn('Anna');
  const put = async (project: AnimationProject, version?: number) => {
    const url = `/api/projects/${project.id}`;
    const answer = await server.inject({ method: 'PUT', url, cookies, headers, payload: { project, version } });
    // A refused save would be quick, so it must fail the bench instead of being measured.
    if (answer.statusCode !== 200) throw new Error(answer.body);
  };
  const projects = Array.from({ length: 20 }, (_, k) => drawProject(k));
  for (const project of projects) await put(project);
  let version = 1;
  return {
    // The title is made before the version counts up: the first save is "Edit 1" and sends version
    // 1, the second is "Edit 2" with 2.
    save: () => put({ ...projects[0], title: `Edit ${version}` }, version++),
    list: () => server.inject({ url: '/api/projects', cookies }),
    async search() {
      for (const url of ['/api/community?search=cat', '/api/community?view=mine', '/api/saved'])
        await server.inject({ url, cookies });
    },
  };
}

function drawProject(index: number): AnimationProject {
  const project = createProject(`Project ${index}`);
  return { ...project, layers: Array.from({ length: 30 }, (_, k) => createLayer('star', project, { x: 17 * k })) };
}
