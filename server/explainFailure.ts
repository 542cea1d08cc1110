import { damageOf } from './database/openDatabase';
import { settings } from './settings';

const { dataFolder, host, port } = settings;

/** Says in one line what the studio's owner can do something about. What we didn't foresee is thrown as it is. */
export function explainFailure(failure: unknown): string {
  const { code, syscall, message } = Object(failure);
  // What we throw ourselves is meant for the owner.
  if (!code && Object(failure).constructor === Error) return message;
  const isNetwork = syscall === 'listen' || syscall === 'getaddrinfo' || code === 'ERR_SOCKET_BAD_PORT';
  const reason = reasonIn(isNetwork ? networkReasons : dataReasons, code);
  if (!reason) throw failure;
  return reason;
}

/** The same of a studio that runs, as far as its data or their disk are to blame. */
export function explainDataFailure(failure: unknown): string | undefined {
  const { code } = Object(failure);
  return /^(SQLITE_|ENOSPC)/.test(code) ? reasonIn(dataReasons, code) : undefined;
}

function reasonIn(reasons: Record<string, string>, code: unknown): string | undefined {
  const found = Object.keys(reasons).find((start) => String(code).startsWith(start));
  return found && reasons[found];
}

const anotherPort = 'Set FRESTOVANE_PORT to another one, like 4601.';
const noHost = `FRESTOVANE_HOST is no address of this machine: "${host}".`;

/** By how their codes begin, the longer ones first. */
const networkReasons: Record<string, string> = {
  EADDRINUSE: `Port ${port} is taken; perhaps the studio is open already. ${anotherPort}`,
  EACCES: `Port ${port} needs more rights than you have. ${anotherPort}`,
  ERR_SOCKET_BAD_PORT: `FRESTOVANE_PORT is no port: "${process.env.FRESTOVANE_PORT}". ${anotherPort}`,
  EADDRNOTAVAIL: noHost,
  ENOTFOUND: noHost,
  EAI_AGAIN: noHost,
};

const notWritable = `${dataFolder} can't be written to: its disk is read-only, or you lack the rights for it. FRESTOVANE_DATA names another folder.`;
const noFolder = `${dataFolder} can't be a folder: a file has that name, or part of it. FRESTOVANE_DATA names another one.`;
const isFull = 'The disk is full. "npm start -- space" tells whose data take the room.';

const dataReasons: Record<string, string> = {
  SQLITE_CORRUPT: damageOf(dataFolder),
  SQLITE_NOTADB: damageOf(dataFolder),
  SQLITE_CANTOPEN: notWritable,
  SQLITE_READONLY: notWritable,
  EACCES: notWritable,
  EPERM: notWritable,
  EROFS: notWritable,
  ENOENT: notWritable,
  EEXIST: noFolder,
  ENOTDIR: noFolder,
  ENOSPC: isFull,
  SQLITE_FULL: isFull,
  SQLITE_IOERR: `The disk with ${dataFolder} is full, or fails.`,
  SQLITE_BUSY: `Something else works with the data in ${dataFolder}. Try again in a moment.`,
};
