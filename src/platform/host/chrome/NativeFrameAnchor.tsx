/*
 * Mounts empty boxes that hold room in the page and tell their owner where that room is. The place
 * is measured on mount and again whenever `watchLayout` calls back, and unmounting sends null.
 */
import { useLayoutEffect, useRef } from 'react';
import './NativeFrameAnchor.css';
import { type NativeFrame, nativeFrameOf } from './nativeFrameOf';
import { watchLayout } from './watchLayout';

interface AnchorProps {
  /** Gets the place whenever it changed, and null when there is none any more. */
  onFrame(frame: NativeFrame | null): void;
}

/** Keeps a place free on the page, where the host shell draws a control of its own. */
export function NativeFrameAnchor({ className, onFrame }: AnchorProps & { className: string }) {
  const anchor = useRef<HTMLDivElement>(null);
  const send = useRef(onFrame);
  // The effect below runs once per mount, so it reaches the newest callback through this ref. A
  // parent may pass another function at each render without the watch starting anew.
  send.current = onFrame;
  useLayoutEffect(() => {
    let sent = '';
    function measure() {
      const frame = anchor.current && nativeFrameOf(anchor.current);
      // Each measurement is a new object, so frames are compared by their text.
      if (!frame || JSON.stringify(frame) === sent) return;
      sent = JSON.stringify(frame);
      send.current(frame);
    }
    measure();
    const stop = watchLayout(withAncestors(anchor.current), measure);
    return () => {
      stop();
      send.current(null);
    };
  }, []);
  return <div ref={anchor} className={className} aria-hidden="true" />;
}

export function NativePlaybackAnchor(props: AnchorProps) {
  return <NativeFrameAnchor className="native-playback-anchor" {...props} />;
}

export function NativeCommunityAnchor(props: AnchorProps) {
  return <NativeFrameAnchor className="native-community-anchor" {...props} />;
}

export function NativeSearchAnchor(props: AnchorProps) {
  return <NativeFrameAnchor className="native-search-anchor" {...props} />;
}

export function NativeAccountAnchor(props: AnchorProps) {
  return <NativeFrameAnchor className="native-account-anchor" {...props} />;
}

/**
 * Lists the element itself, then its parents up to the root; null ends the recursion.
 */
function withAncestors(element: Element | null): Element[] {
  return element ? [element, ...withAncestors(element.parentElement)] : [];
}
