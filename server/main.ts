import { existsSync } from 'node:fs';
import { mkdir } from 'node:fs/promises';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { replacePassword } from './accounts/replacePassword';
import { review } from './community/review';
import { createServer } from './createServer';
import { backUp } from './database/backUp';
import { databaseName, openDatabase } from './database/openDatabase';
import { settings } from './settings';

const portProblems: Partial<Record<string, string>> = {
  EADDRINUSE: `Port ${settings.port} is taken; perhaps the studio is open already.`,
  EACCES: `Port ${settings.port} needs more rights than you have.`,
  ERR_SOCKET_BAD_PORT: `FRESTOVANE_PORT is no port: "${process.env.FRESTOVANE_PORT}".`,
};

const command = process.argv.slice(2);
if (command.length) await obey();
else await openStudio();

/** Carries out what the studio's owner says, with the data that are there. */
async function obey() {
  const { dataFolder } = settings;
  try {
    if (!existsSync(join(dataFolder, databaseName)))
      throw new Error(`${dataFolder} holds no studio's data. FRESTOVANE_DATA names the folder.`);
    const database = openDatabase(dataFolder);
    const [word, about] = command;
    if (word === 'password') console.log(await replacePassword(database, about));
    else if (word === 'backup') console.log(backUp(database, about));
    else console.log(review(database, dataFolder, command));
  } catch (failure) {
    console.error(failure instanceof Error ? failure.message : failure);
    process.exitCode = 1;
  }
}

async function openStudio() {
  await mkdir(settings.dataFolder, { recursive: true });
  const pageFolder = fileURLToPath(new URL('../page', import.meta.url));
  const server = await createServer({ ...settings, pageFolder }).catch(explainData);
  const address = await server.listen({ host: settings.host, port: settings.port }).catch(explainPort);
  console.log(`The studio is open: ${address}`);

  for (const signal of ['SIGINT', 'SIGTERM'] as const) {
    process.once(signal, async () => {
      await server.close();
      process.exit(0);
    });
  }
}

/** Says in one line why the data can't be opened, and ends. What we didn't foresee comes as it is. */
function explainData(error: Error): never {
  if (/^SQLITE_/.test(Object(error).code))
    console.error(`The data in ${settings.dataFolder} can't be opened: ${error.message}`);
  else if (error.constructor === Error) console.error(error.message);
  else throw error;
  process.exit(1);
}

/** Says in one line why the port can't be had, and ends. */
function explainPort(error: NodeJS.ErrnoException): never {
  const reason = portProblems[error.code ?? ''];
  if (!reason) throw error;
  console.error(`${reason} Set FRESTOVANE_PORT to another one, like 4601.`);
  process.exit(1);
}
