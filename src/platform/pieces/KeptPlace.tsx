import { useLayoutEffect, useRef } from 'react';

interface KeptPlaceProps {
  /** The page's name. */
  page: string;
  /** Tells whether that still shows the same. */
  content: string;
}

/** Stands before what a page shows, and leads people who come back to where they were in it, before anything measures what is in view. */
export function KeptPlace({ page: name, content }: KeptPlaceProps) {
  const start = useRef<HTMLSpanElement>(null);
  useLayoutEffect(() => {
    const page = start.current?.closest('[data-page-body]');
    const left = places.get(name);
    // Asked only when the page closes, its place would take another layout.
    const note = () => places.set(name, { content, top: page?.scrollTop ?? 0 });
    if (page && left?.top && left.content === content) page.scrollTop = left.top;
    else note();
    page?.addEventListener('scroll', note, { passive: true });
    return () => page?.removeEventListener('scroll', note);
  }, [name, content]);
  return <span ref={start} hidden />;
}

/** Whether people may come back to a place further down, which must be there in the first frame. */
export const isPlaceKept = (page: string) => (places.get(page)?.top ?? 0) > 0;

const places = new Map<string, { content: string; top: number }>();
