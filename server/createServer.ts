/*
 * Each folder of `server/` declares its requests as a table: `forUsers('PUT /api/projects/:id', schemas, answer)`, or `forEveryone` where guests
 * may ask. The types of all lines together are `Requests`, which the page reads through the door `#server`; there is nothing else behind it.
 * `serveRoutes` checks who asks before it reads the body, and a `Refusal` thrown anywhere becomes the status and the text that the user reads; its
 * translations stand in `src/platform/texts/rows/serverAnswers.ts`.
 *
 * Everybody waits while the server works on one request or message, so each waits for its turn (`answers/createVisits.ts`).
 * `answers/createParties.ts` says who counts as one: a person, or all newcomers at a network address. While several wait, the party goes first that
 * has had less, so a thousand requests of one hold up the others no longer than a single one does, and long work goes in pieces (`inPieces`). What
 * lies in memory for a party has a limit, too, and so has what it stores in a day: whatever grows says so first (`takeDisk`), and whatever goes,
 * afterwards (`giveBackDisk`). `npm run attack` tries all this.
 *
 * Whatever changes with a version does so in one transaction (`sync/versionedItems.ts`). Projects and publications are compressed once, when they
 * are stored, and lists join these pieces as they are (`answers/packedText.ts`). Only one server at a time works with a data folder
 * (`database/openServerData.ts`); the owner's commands go beside it.
 *
 * `server/community/` has what users publish. `approvalRule.ts` says whose publications wait for the studio's owner, `publishing.ts` keeps an
 * approved state while its correction waits, and `review.ts` takes the owner's decisions, each about the very state that they looked at. What earlier
 * versions have left goes through `createRenewal.ts` before anybody gets it. The page
 * keeps a part of the feed between visits; a request that gives its user other works goes through `changesFeed`, which forgets that part.
 *
 * `server/collaboration/` holds the shared projects. Every operation goes through `apply` (`projects/sharedProjects.ts`): applied to the project
 * in memory, written to the log in one transaction, and only then told to everybody (`live/roomSockets.ts`). From time to time a snapshot takes
 * the place of the log, and `versions/keepEarlier.ts` keeps what the project is before somebody goes on.
 *
 * When a project ends for somebody, because it is archived, its owner's account ends or they are removed, `members/leaveCopies.ts` leaves a copy
 * with them, whose card says where it came from. Requests about one shared project are lines made by `forMembers`, which says the role that they
 * need; sockets are asked for theirs with every message. Pictures lie apart, under their hashes, and go into a project only while the server works
 * on it.
 *
 * Started with `FRESTOVANE_TEST_SWITCHES=1`, the server also signs tests in without a password and delays, refuses or loses its next answer
 * (`testSwitches/`).
 */

import { basename, dirname } from 'node:path';
import cookies from '@fastify/cookie';
import serveFiles from '@fastify/static';
import sockets from '@fastify/websocket';
import Fastify, { type FastifyInstance, type FastifyReply } from 'fastify';
import { sharedLimits } from '#collaboration/document';
import { createEmailAccounts } from './accounts/emailAccounts';
import { createHandoffs } from './accounts/handoffs';
import { createSessions } from './accounts/sessions';
import { admitOrigins } from './answers/admitOrigins';
import { answerErrors, answerFailure } from './answers/answerErrors';
import { plainBodySize } from './answers/bodySizes';
import { createDiskShares } from './answers/createDiskShares';
import { createParties } from './answers/createParties';
import { createRequestTurns } from './answers/createRequestTurns';
import { readJsonBodies } from './answers/readJsonBodies';
import { serveRoutes } from './answers/serveRoutes';
import { renewBesideWork } from './community/renewBesideWork';
import { deletableWhenFull } from './database/deletableWhenFull';
import { freeSpace } from './database/freeSpace';
import { openServerData } from './database/openServerData';
import { createSpaceReserve } from './database/spaceReserve';
import { servePrivacyPage } from './pages/servePrivacyPage';
import { serveSignInPage } from './pages/serveSignInPage';
import type { Settings } from './settings';
import { studioRoutes } from './studioRoutes';

export type ServerOptions = Pick<Settings, 'dataFolder' | 'origins' | 'needsReview' | 'hasTestSwitches'> & {
  /** The built studio. */
  pageFolder?: string;
} & Partial<Pick<Settings, 'sharedNetworks' | 'openaiAddress' | 'anthropicAddress'>>;

/** The studio's server: the answers to the studio's requests, the pages that it shows itself, and the built studio. */
export async function createServer(options: ServerOptions): Promise<FastifyInstance> {
  const {
    dataFolder,
    origins,
    needsReview,
    hasTestSwitches,
    pageFolder,
    sharedNetworks = [],
    openaiAddress = '',
    anthropicAddress = '',
  } = options;
  const reserve = createSpaceReserve(dataFolder);
  const data = openServerData(dataFolder, reserve);
  const { database } = data;
  const sessions = createSessions(database, origins.length > 0);
  const parties = createParties(database, sharedNetworks);
  const accounts = createEmailAccounts(database, parties);
  const handoffs = createHandoffs(database);
  const studio = studioRoutes({ database, sessions, handoffs, needsReview, openaiAddress, anthropicAddress });

  const server = Fastify({
    bodyLimit: plainBodySize,
    trustProxy: 'loopback', // a proxy on this machine says who asks, and whether over HTTPS
    requestTimeout: 60 * 60 * 1000, // what doesn't move ends long before (`countArrival`), and so do slow headers
    forceCloseConnections: true,
    frameworkErrors: answerFailure, // addresses that can't be read fail before any route
  });
  let endRenewal = () => {};
  server.addHook('onListen', async () => {
    endRenewal = renewBesideWork(database);
  });
  server.addHook('onClose', async () => {
    endRenewal();
    studio.end();
    data.close();
  });
  await server.register(cookies);
  await server.register(sockets, { options: { maxPayload: sharedLimits.message, perMessageDeflate } });
  answerErrors(server);
  const disk = { free: () => freeSpace(database) };
  const turns = createRequestTurns(
    server,
    sessions,
    parties,
    createDiskShares(() => disk.free()),
  );
  readJsonBodies(server, turns);
  admitOrigins(server, origins);
  if (hasTestSwitches)
    (await import('./testSwitches/serveTestSwitches')).serveTestSwitches(server, database, sessions, disk);

  serveRoutes(server, sessions, turns, deletableWhenFull(studio.routes, database, reserve));
  server.register((pages) => serveSignInPage(pages, { sessions, accounts, handoffs, origins }));
  servePrivacyPage(server);
  if (pageFolder)
    server.register(serveFiles, {
      root: pageFolder,
      preCompressed: true,
      cacheControl: false,
      setHeaders: setCacheTime,
    });
  return server;
}

/** A shared project goes to everybody who opens it. Nothing is kept between messages, which would take a lot of memory for each connection. */
const perMessageDeflate = { serverNoContextTakeover: true, clientNoContextTakeover: true };

/** Names of built files carry a hash of their content; the page itself is asked for anew each time. */
function setCacheTime(reply: FastifyReply, path: string): void {
  const isNamedByContent = basename(dirname(path)) === 'assets';
  reply.header('Cache-Control', isNamedByContent ? 'public, max-age=31536000, immutable' : 'no-cache');
}
