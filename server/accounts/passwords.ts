import { randomBytes, scrypt, timingSafeEqual } from 'node:crypto';
import { promisify } from 'node:util';

/** Salt and hash as one text. Its first number is the cost, so that old hashes stay readable when the cost rises. */
export async function hashPassword(password: string): Promise<string> {
  const salt = randomBytes(16);
  return [cost, salt.toString('base64url'), (await derive(password, salt, cost)).toString('base64url')].join('.');
}

/** Whether the password fits the hash. Without a hash (nobody has this address) it takes just as long and says no. */
export async function isPassword(password: string, stored: string | undefined): Promise<boolean> {
  const [usedCost, salt, hash] = (stored ?? nobody).split('.');
  const expected = Buffer.from(hash, 'base64url');
  return timingSafeEqual(await derive(password, Buffer.from(salt, 'base64url'), Number(usedCost)), expected);
}

/** 64 MB and about a fifth of a second for each try. */
const cost = 2 ** 16;

const nobody = `${cost}.${randomBytes(16).toString('base64url')}.${randomBytes(32).toString('base64url')}`;

const scryptHash = promisify<string, Buffer, number, { N: number; maxmem: number }, Buffer>(scrypt);

/** The same letters can be typed as different characters: NFKC makes them one. */
function derive(password: string, salt: Buffer, N: number): Promise<Buffer> {
  return scryptHash(password.normalize('NFKC'), salt, 32, { N, maxmem: 2 * 128 * 8 * N });
}
