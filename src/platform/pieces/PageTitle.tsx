import { type ComponentProps, useEffect, useRef } from 'react';

/** A page's first heading. Whoever opens the page by hand gets the focus there, so that keyboard and screen reader begin at its top. */
export function PageTitle({ children, ...rest }: ComponentProps<'h1'>) {
  const heading = useRef<HTMLHeadingElement>(null);
  useEffect(() => {
    // A studio that has just been started is read from its beginning anyway.
    if (navigator.userActivation?.hasBeenActive) heading.current?.focus({ preventScroll: true });
  }, []);
  return (
    <h1 {...rest} ref={heading} tabIndex={-1} data-page-title>
      {children}
    </h1>
  );
}

/** Gives the focus to the page's heading if nothing else has it. An open editor lies over the page from which it was opened, and behind its heading. */
export function focusPageTitle(): void {
  if (document.activeElement !== document.body) return;
  const titles = document.querySelectorAll<HTMLElement>('[data-page-title]');
  titles[titles.length - 1]?.focus({ preventScroll: true });
}
