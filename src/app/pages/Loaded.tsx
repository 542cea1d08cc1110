import { type ReactNode, useEffect, useRef, useState } from 'react';
import { Loading } from './Loading';

interface LoadedProps<Content> {
  /** Runs once. Its failure goes to the boundary above. */
  load(): Promise<Content>;
  children(content: Content): ReactNode;
  /** Stands there until then; without it, room for a page's content. */
  meanwhile?: ReactNode;
}

/** Shows what has to be loaded first, such as a screen of another room. */
export function Loaded<Content>({ load, children, meanwhile = <Loading /> }: LoadedProps<Content>) {
  const firstLoad = useRef(load);
  const [answer, setAnswer] = useState<{ content: Content } | { failure: unknown }>();
  useEffect(() => {
    firstLoad.current().then(
      (content) => setAnswer({ content }),
      (failure) => setAnswer({ failure }),
    );
  }, []);
  if (!answer) return meanwhile;
  if ('failure' in answer) throw answer.failure;
  return children(answer.content);
}
