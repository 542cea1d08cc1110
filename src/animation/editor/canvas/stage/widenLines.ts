import styles from './CanvasArea.module.css';

/**
 * Makes the lines of these groups as broad as a finger reaches, in screen pixels, so that the browser finds them. `end` makes them thin again,
 * before anything is painted.
 */
export function widenLines(picture: HTMLElement, groups: readonly Element[]) {
  const scale = picture.getBoundingClientRect().width / picture.offsetWidth || 1;
  for (const group of groups) group.classList.add(styles.broad);
  return {
    setReach: (reach: number) => picture.style.setProperty('--line', `${(2 * reach) / scale}px`),
    end(): void {
      for (const group of groups) group.classList.remove(styles.broad);
      picture.style.removeProperty('--line');
    },
  };
}
