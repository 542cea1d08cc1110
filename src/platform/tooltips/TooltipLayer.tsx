import { type ReactNode, useId, useLayoutEffect, useRef } from 'react';
import { classNames } from '../pieces/classNames';
import { serveTooltips } from './serveTooltips';
import { TooltipBubble } from './TooltipBubble';
import styles from './TooltipLayer.module.css';

/** Wraps the studio and shows the tooltips of all its controls in one bubble, for the mouse and the keyboard. */
export function TooltipLayer({ children, className = '' }: { children: ReactNode; className?: string }) {
  const id = useId();
  const layer = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    if (!layer.current) return;
    const bubble = new TooltipBubble(id);
    const stop = serveTooltips(layer.current, bubble, id);
    return () => {
      stop();
      bubble.remove();
    };
  }, [id]);
  return (
    <div ref={layer} data-tooltip-layer className={classNames(styles.layer, className)}>
      {children}
    </div>
  );
}

/** Where a surface goes that lies above all others: the layer's end, so that its own controls have tooltips. */
export function topmostPlace(): Element {
  return document.querySelector('[data-tooltip-layer]') ?? document.body;
}
