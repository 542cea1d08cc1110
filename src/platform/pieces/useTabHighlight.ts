import { type RefObject, useLayoutEffect, useRef } from 'react';
import { useMeasuring } from '../navigation/useMeasuring';
import type { SpringParameters } from '../springs/Spring';
import { useSpring } from '../springs/useSpring';

/** Slides the ground of the chosen tab from one to the next. Its front edge runs ahead, the other follows. */
export function useTabHighlight(
  row: RefObject<HTMLElement | null>,
  tabs: readonly { id: string }[],
  chosen: string,
): RefObject<HTMLSpanElement | null> {
  const highlight = useRef<HTMLSpanElement>(null);
  const animator = useSpring({ left: 0, right: 0 }, ({ left, right }) => {
    if (!highlight.current) return;
    highlight.current.style.left = `${left}px`;
    highlight.current.style.width = `${Math.max(0, right - left)}px`;
  });

  function edges() {
    const tab = row.current?.querySelector<HTMLElement>('[aria-selected="true"]');
    return tab ? { left: tab.offsetLeft, right: tab.offsetLeft + tab.offsetWidth } : { left: 0, right: 0 };
  }

  useMeasuring(row, tabs, 'button', () => animator.jump(edges()));
  // biome-ignore lint/correctness/useExhaustiveDependencies: the tabs are measured when they change
  useLayoutEffect(() => {
    const target = edges();
    const goesRight = target.left >= animator.get('left');
    animator.to(target, goesRight ? { left: rear, right: front } : { left: front, right: rear });
  }, [chosen]);
  return highlight;
}

const front: SpringParameters = [620, 40];
const rear: SpringParameters = [170, 19];
