import { useLayoutEffect, useRef } from 'react';

/**
 * Stands before what a page shows, and leads people who come back to where they were in it, before anything measures what is in view.
 * `content` tells whether that is still the same.
 */
export function KeptPlace({ content }: { content: string }) {
  const start = useRef<HTMLSpanElement>(null);
  useLayoutEffect(() => {
    const page = start.current?.closest('[data-page-body]');
    if (page && left.top && left.content === content) page.scrollTop = left.top;
    else left = { content, top: page?.scrollTop ?? 0 };
    // Asked only when the page closes, its place would take another layout.
    const note = () => {
      left = { content, top: page?.scrollTop ?? 0 };
    };
    page?.addEventListener('scroll', note, { passive: true });
    return () => page?.removeEventListener('scroll', note);
  }, [content]);
  return <span ref={start} hidden />;
}

/** Whether people may come back to a place further down, which must be there in the first frame. */
export const isPlaceKept = () => left.top > 0;

let left = { content: '', top: 0 };
