import { createStore } from 'zustand/vanilla';

/** Grows whenever the user of this page did something after which the feed has other works for them. */
export const feedRevision = createStore<{ revision: number }>(() => ({ revision: 0 }));

/** A request that does so once it has succeeded. */
export async function changesFeed<Answer>(request: Promise<Answer>): Promise<Answer> {
  const answer = await request;
  feedRevision.setState(({ revision }) => ({ revision: revision + 1 }));
  return answer;
}
