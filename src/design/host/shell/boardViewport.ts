import type { ViewportSize } from '#design/editor';
import { isPhoneLayout, isPhoneOnItsSide } from './phoneLayout';

/**
 * What can be seen of the canvas. On wide screens the tools lie over its lower edge, on phones over the upper one, and buttons or a panel over the
 * lower. On a phone that lies on its side, a panel takes the right half.
 */
export function boardViewport({ clientWidth: width, clientHeight }: HTMLElement, isCovered = false): ViewportSize {
  if (!isPhoneLayout()) return { width, height: clientHeight - 64 };
  const between = { width, top: 64, height: clientHeight - 72 - 64 };
  if (!isCovered) return between;
  return isPhoneOnItsSide() ? { ...between, width: width / 2 } : { ...between, height: clientHeight / 2 - 64 };
}
