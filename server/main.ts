/*
 * Starts the program in one of two modes, chosen by whether words follow the script's name. With
 * no words it builds the web server, listens, and stays up until a signal closes it. With words it
 * opens the existing database, runs one command with a space reserve behind it, prints the
 * returned text, and puts the reserve back. A failure from either mode ends up in the same catch,
 * which explains it and exits with code 1.
 */
import { existsSync } from 'node:fs';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { listSpace } from './accounts/listSpace';
import { removeAccount } from './accounts/removeAccount';
import { replacePassword } from './accounts/replacePassword';
import { review } from './community/review';
import { createServer } from './createServer';
import { backUp } from './database/backUp';
import { type Database, databaseName } from './database/openDatabase';
import { openForCommand } from './database/openForCommand';
import { createSpaceReserve } from './database/spaceReserve';
import { explainFailure } from './explainFailure';
import { settings } from './settings';

// The mask strips the group and other bits from what this process creates later: a file asked for
// with mode 666 gets 600, a folder with 777 gets 700. It has to be set before anything below
// creates a file.
process.umask(0o077); // neither the data nor a copy of them are for others on this machine

/**
 * The first two entries of argv are the Node binary and the script, so `password anna` arrives
 * here as two words. Both functions below read this constant, so it must be set before either is
 * called.
 */
const command = process.argv.slice(2);
try {
  if (command.length) await obey();
  else await openStudio();
} catch (failure) {
  console.error(explainFailure(failure));
  // `Object(failure)` turns even a thrown null into an object, so reading `code` can't throw here.
  // A backup gets no such hint.
  if (command.length && command[0] !== 'backup' && Object(failure).code === 'SQLITE_FULL')
    console.error('Even this needs a few megabytes. Move something else away first, such as copies of the data.');
  process.exit(1);
}

/** Carries out what the studio's owner says, with the data that are there, also when their disk is full. */
async function obey(): Promise<void> {
  const { dataFolder } = settings;
  // Checked before the reserve is created or the database opened, so a wrong folder ends with this
  // message and neither step runs.
  if (!existsSync(join(dataFolder, databaseName)))
    throw new Error(`${dataFolder} holds no studio's data. FRESTOVANE_DATA names the folder.`);
  const reserve = createSpaceReserve(dataFolder);
  // Opened outside the `try`: if this throws, there is no database to close, and `reserve.fill()`
  // isn't reached either.
  const database = openForCommand(command[0], dataFolder, reserve);
  try {
    // The answer is printed only once the whole command has succeeded, since a rejection skips
    // `console.log` and goes on to the cleanup.
    console.log(await reserve.support(() => carryOut(database)));
    // The journal has grown by all that went.
    if (command[0] === 'remove') reserve.support(() => database.pragma('wal_checkpoint(TRUNCATE)'));
  } finally {
    database.close();
    // Runs after failures too, and only once the database is closed.
    reserve.fill();
  }
}

/** Returns what to tell. */
async function carryOut(database: Database): Promise<string> {
  // The second word is the argument of those commands that take one. A first word that matches
  // none of the four goes to `review`, which gets the whole array and sees every word.
  const [word, about] = command;
  if (word === 'password') return replacePassword(database, about);
  if (word === 'space') return listSpace(database);
  if (word === 'remove') return removeAccount(database, about);
  if (word === 'backup') return backUp(database, about);
  return review(database, settings.dataFolder, command);
}

async function openStudio(): Promise<void> {
  // Resolved from this module's own location, so the folder from which the program is started
  // doesn't matter.
  const pageFolder = fileURLToPath(new URL('../page', import.meta.url));
  const server = await createServer({ ...settings, pageFolder });
  const address = await server.listen({ host: settings.host, port: settings.port });
  console.log(`The studio is open: ${address}`);

  for (const signal of ['SIGINT', 'SIGTERM'] as const) {
    // `once` removes the handler when it fires, so a second SIGINT while `close` is still waiting
    // gets Node's default and ends the process at once.
    process.once(signal, async () => {
      await server.close();
      process.exit(0);
    });
  }
}
