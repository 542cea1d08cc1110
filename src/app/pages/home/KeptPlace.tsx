import { useLayoutEffect, useRef } from 'react';

/**
 * Stands before what a page shows, and leads people who come back to where they were in it, before anything measures what is in view.
 * `content` tells whether that is still the same.
 */
export function KeptPlace({ content }: { content: string }) {
  const start = useRef<HTMLSpanElement>(null);
  const shown = useRef(content);
  useLayoutEffect(() => {
    shown.current = content;
  });
  useLayoutEffect(() => {
    const page = start.current?.closest('[data-page-body]');
    if (!page) return;
    if (left.content === shown.current) page.scrollTop = left.top;
    return () => {
      left = { content: shown.current, top: page.scrollTop };
    };
  }, []);
  return <span ref={start} hidden />;
}

let left = { content: '', top: 0 };
