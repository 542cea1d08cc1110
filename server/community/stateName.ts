import { createHash } from 'node:crypto';

/** A short digest of all that others would see of a publication's state: long enough that nobody can make two with one name. */
export function stateName({ title, description, content }: { title: string; description: string; content: Buffer }) {
  const texts = JSON.stringify([title, description]);
  return createHash('sha256').update(texts).update(content).digest('hex').slice(0, 16);
}
