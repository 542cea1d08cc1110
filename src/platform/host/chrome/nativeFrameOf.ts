/** Where an element stands in the visible part of the page, in the shell's own pixels. */
export interface NativeFrame {
  x: number;
  y: number;
  width: number;
  height: number;
}

/** Measures an element for the shell, whose pixels don't grow when the user zooms into the page. */
export function nativeFrameOf(element: Element): NativeFrame {
  const { offsetLeft, offsetTop, scale } = window.visualViewport ?? wholePage;
  const box = element.getBoundingClientRect();
  const toShell = (length: number) => Math.round(length * scale * 100) / 100;
  return {
    x: toShell(box.left - offsetLeft),
    y: toShell(box.top - offsetTop),
    width: toShell(box.width),
    height: toShell(box.height),
  };
}

const wholePage = { offsetLeft: 0, offsetTop: 0, scale: 1 };
