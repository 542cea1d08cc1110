import { createStore } from 'zustand/vanilla';
import { isGone } from '#platform';

/** Grows whenever the user of this page did something after which the feed has other works for them, or met one that is gone. */
export const feedRevision = createStore<{ revision: number }>(() => ({ revision: 0 }));

/** A request that does so once it has succeeded. */
export async function changesFeed<Answer>(request: Promise<Answer>): Promise<Answer> {
  const answer = await request;
  grow();
  return answer;
}

/** A request about one work of the feed. That may have been taken back meanwhile, and then leaves it. */
export function asksAboutWork<Answer>(request: Promise<Answer>): Promise<Answer> {
  return request.catch((failure) => {
    if (isGone(failure)) grow();
    throw failure;
  });
}

const grow = () => feedRevision.setState(({ revision }) => ({ revision: revision + 1 }));
