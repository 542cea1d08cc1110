import { type RefObject, useLayoutEffect, useRef, useState } from 'react';
import { clamp } from '#basics';
import type { SpringParameters } from '../springs/Spring';
import { useSpring } from '../springs/useSpring';
import { measureDock, unmeasuredDock } from './DockLayout';
import { dropHeight, dropShape } from './dropShape';
import { itemButtons } from './itemButtons';
import type { NavItem } from './NavItem';
import { nearestIndex } from './nearestIndex';
import { rubberBand } from './rubberBand';
import { useActiveChange } from './useActiveChange';
import { useMeasuring } from './useMeasuring';

/**
 * The drop that lies on the active tool and lights up what it covers. It stretches towards where it goes, follows a finger along
 * the dock, and slides on a little when it is let go. It waits unseen while no tool of the dock is active.
 */
export function useDockHighlight(dock: RefObject<HTMLElement | null>, items: readonly NavItem[], activeId: string) {
  const row = useRef<HTMLDivElement>(null);
  const drop = useRef<HTMLSpanElement>(null);
  const cover = useRef<HTMLDivElement>(null);
  const layout = useRef(unmeasuredDock);
  const finger = useRef<Finger>(undefined);
  const [previewIndex, setPreviewIndex] = useState<number>();
  const isDragging = previewIndex !== undefined;
  const activeIndex = items.findIndex(({ id }) => id === activeId);

  const animator = useSpring({ left: 6, right: 62, nudge: 0 }, (values) => {
    if (!row.current || !drop.current || !cover.current) return;
    const { left, top, width, height } = dropShape(values.left, values.right, layout.current.itemWidth);
    const right = layout.current.width - left - width;
    Object.assign(drop.current.style, {
      width: `${width}px`,
      height: `${height}px`,
      transform: `translate(${left}px, ${top}px)`,
    });
    cover.current.style.clipPath = `inset(${top}px ${right}px ${top}px ${left}px round ${dropHeight}px)`;
    row.current.style.transform = `translateX(${values.nudge}px)`;
    for (const [k, button] of itemButtons(row.current).entries())
      for (const { firstElementChild: icon } of [button, cover.current.children[k]])
        (icon as HTMLElement).style.scale = String(values[`icon${k}`] ?? 1);
  });

  function edgesAround(centre: number) {
    const half = layout.current.itemWidth / 2;
    return { left: centre - half, right: centre + half };
  }

  function moveTo(centre: number, direction: number, [lead, trail]: Pace) {
    const [left, right] = direction < 0 ? [lead, trail] : [trail, lead];
    animator.to(edgesAround(centre), direction ? { left, right } : unhurried);
  }

  function popIcon(index: number, speed: number) {
    animator.to({ [`icon${index}`]: 1 }, [520, 16]);
    animator.kick({ [`icon${index}`]: speed });
  }

  useMeasuring(dock, items, 'button[data-item-id]', () => {
    if (dock.current) layout.current = measureDock(dock.current);
    animator.jump(edgesAround(layout.current.centres[Math.max(0, activeIndex)]));
  });

  // biome-ignore lint/correctness/useExhaustiveDependencies: the drop sets out when another tool is active, and returns after a drag
  useLayoutEffect(() => {
    if (isDragging || activeIndex < 0) return;
    const centre = layout.current.centres[activeIndex];
    const present = (animator.get('left') + animator.get('right')) / 2;
    moveTo(centre, Math.sign(centre - present), settling);
  }, [activeId, isDragging]);

  useActiveChange(items, activeId, (index) => popIcon(index, -3.2));

  /** Takes the drop along with a finger, and the whole row a little way beyond its ends. */
  function follow(clientX: number, pressedX: number) {
    if (!dock.current) return;
    const { centres } = layout.current;
    const [first, last] = [centres[0], centres[centres.length - 1]];
    const dockX = dock.current.getBoundingClientRect().left;
    const x = clientX - dockX;
    const before = finger.current ?? { x: pressedX - dockX, direction: 0 };
    const direction = Math.abs(x - before.x) > 0.5 ? Math.sign(x - before.x) : before.direction;
    const centre = rubberBand(x, first, last);
    finger.current = { x, direction, centre };
    moveTo(centre, direction, dragging);
    animator.to({ nudge: 0.35 * (centre - clamp(centre, first, last)) }, nudging);
    const nearest = nearestIndex(centres, centre);
    setPreviewIndex((shown = activeIndex) => (items[nearest].disabled ? shown : nearest));
  }

  /** Ends a drag. Returns the item to which the drop slides on from here. */
  function letGo(): number {
    const { centre, direction } = finger.current ?? { centre: 0, direction: 0 };
    const { centres, spacing } = layout.current;
    finger.current = undefined;
    setPreviewIndex(undefined);
    animator.to({ nudge: 0 }, nudging);
    const choosable = centres.map((place, k) => (items[k].disabled ? Number.POSITIVE_INFINITY : place));
    return nearestIndex(choosable, centre + 0.18 * spacing * direction);
  }

  return { row, drop, cover, isDragging, shownIndex: previewIndex ?? activeIndex, popIcon, follow, letGo };
}

/** In pixels inside the dock. */
interface Finger {
  x: number;
  /** −1 to the left, 1 to the right, 0 when it has not moved. */
  direction: number;
  /** Where the drop follows it to. */
  centre: number;
}

/** The springs of the drop's leading edge and of the one that follows. */
type Pace = readonly [lead: SpringParameters, trail: SpringParameters];

const dragging: Pace = [
  [1100, 56],
  [320, 26],
];

const settling: Pace = [
  [640, 38],
  [150, 16],
];

const unhurried: SpringParameters = [600, 44];

const nudging: SpringParameters = [300, 18];
