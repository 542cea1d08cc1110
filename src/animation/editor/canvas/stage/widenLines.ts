import styles from './CanvasArea.module.css';

/**
 * Makes the lines and letters of these groups, or the letters alone, as broad as a pointer reaches, in screen pixels, so that the browser finds them.
 * `end` makes them thin again, before anything is painted.
 */
export function widenLines(picture: HTMLElement, groups: readonly Element[], what: 'lines' | 'letters') {
  const scale = picture.getBoundingClientRect().width / picture.offsetWidth || 1;
  const classes = what === 'lines' ? [styles.broad, styles.bold] : [styles.bold];
  for (const group of groups) group.classList.add(...classes);
  return {
    setReach: (reach: number) => picture.style.setProperty('--line', `${(2 * reach) / scale}px`),
    end(): void {
      for (const group of groups) group.classList.remove(...classes);
      picture.style.removeProperty('--line');
    },
  };
}
