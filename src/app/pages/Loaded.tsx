import { type ReactNode, useEffect, useRef, useState } from 'react';
import { Loading } from './Loading';

interface LoadedProps<Content> {
  /** Runs once. Its failure goes to the boundary above. What the same function has loaded before is there at once. */
  load(): Promise<Content>;
  children(content: Content): ReactNode;
  /** Stands there until then; without it, room for a page's content. */
  meanwhile?: ReactNode;
}

type Answer<Content> = { readonly content: Content } | { readonly failure: unknown };

const answers = new WeakMap<() => Promise<unknown>, Answer<unknown>>();

/** Loads what somebody will probably want next, so that it is there at once. A failure waits until it is wanted. */
export function loadAhead(load: () => Promise<unknown>): void {
  if (!answers.has(load))
    load().then(
      (content) => answers.set(load, { content }),
      () => {},
    );
}

/** Shows what has to be loaded first, such as a screen of another room. */
export function Loaded<Content>({ load, children, meanwhile = <Loading /> }: LoadedProps<Content>) {
  const firstLoad = useRef(load);
  const [answer, setAnswer] = useState(() => answers.get(load) as Answer<Content> | undefined); // of this very function
  useEffect(() => {
    const { current } = firstLoad;
    if (answers.has(current)) return;
    current().then(
      (content) => {
        answers.set(current, { content });
        setAnswer({ content });
      },
      (failure) => setAnswer({ failure }),
    );
  }, []);
  if (!answer) return meanwhile;
  if ('failure' in answer) throw answer.failure;
  return children(answer.content);
}
