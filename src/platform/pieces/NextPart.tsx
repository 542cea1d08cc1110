import { useEffect, useRef } from 'react';
import { Button } from './Button';
import styles from './NextPart.module.css';
import { scrollingParent } from './scrollingParent';

interface NextPartProps {
  /** What the button says. */
  text: string;
  onLoad(): void;
}

/** Ends a list that goes on. It loads the next part shortly before the user gets there; for each part it needs another key. */
export function NextPart({ text, onLoad }: NextPartProps) {
  const marker = useRef<HTMLParagraphElement>(null);
  const load = useRef(onLoad);
  load.current = onLoad;
  useEffect(() => {
    if (!marker.current) return;
    // A busy page hears of several changes at once, of which the last one holds.
    const observer = new IntersectionObserver((changes) => changes.at(-1)?.isIntersecting && load.current(), {
      root: scrollingParent(marker.current),
      rootMargin: '180px',
    });
    observer.observe(marker.current);
    return () => observer.disconnect();
  }, []);
  return (
    <p ref={marker} className={styles.part}>
      <Button onClick={onLoad}>{text}</Button>
    </p>
  );
}
