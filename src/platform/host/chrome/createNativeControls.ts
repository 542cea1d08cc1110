import { modalSurfaces } from '../../pieces/modalSurfaces';
import { fire } from '../../windowEvents';
import { isDisplayed, isOnScreen } from './isOnScreen';
import type { NativeContentButton } from './NativeChromeState';
import { nativeFrameOf } from './nativeFrameOf';

export interface NativeControls {
  /** The buttons that can be seen now. They are left to the shell: the keyboard and screen readers pass by the page's own. */
  collect(): NativeContentButton[];
  /** Presses the page's button whose copy was pressed in the shell, if it still can be pressed. */
  invoke(id: unknown): void;
  /** Gives all buttons back to the page. */
  dispose(): void;
}

/** The page's buttons for a shell that draws copies of them. A button keeps its id as long as the controls live. */
export function createNativeControls(): NativeControls {
  const ids = new WeakMap<Element, string>();
  let lastId = 0;
  let buttons = new Map<string, HTMLElement>();
  const ownAttributes = new Map<HTMLElement, (string | null)[]>();

  function idOf(button: HTMLElement): string {
    const id = ids.get(button) ?? `control_${++lastId}`;
    ids.set(button, id);
    return id;
  }

  function leaveToShell(shown: Map<string, HTMLElement>) {
    for (const [button, values] of ownAttributes) {
      if (shown.get(idOf(button)) === button) continue;
      setAttributes(button, values);
      ownAttributes.delete(button);
    }
    for (const [id, button] of shown) {
      if (!ownAttributes.has(button)) ownAttributes.set(button, getAttributes(button));
      setAttributes(button, [id, 'true', '-1']);
    }
    buttons = shown;
  }

  return {
    collect() {
      const surface = modalSurfaces().at(-1);
      const shown = new Map<string, HTMLElement>();
      const copies: NativeContentButton[] = [];
      for (const button of (surface ?? document.body).querySelectorAll<HTMLElement>(contentButtonSelector)) {
        const label = labelOf(button);
        if (!label || label.length > 120 || !isOnScreen(button)) continue;
        const id = idOf(button);
        shown.set(id, button);
        copies.push({
          id,
          label,
          frame: nativeFrameOf(button),
          disabled: isOff(button),
          prominent: button.matches('.primary, [aria-pressed="true"]'),
          modal: surface !== undefined,
        });
        if (copies.length === mostCopies) break;
      }
      leaveToShell(shown);
      return copies;
    },

    invoke(id) {
      const button = typeof id === 'string' ? buttons.get(id) : undefined;
      const surface = modalSurfaces().at(-1) ?? document.body;
      if (!button || !surface.contains(button) || isOff(button) || !isDisplayed(button)) return;
      fire(window, 'brindlarc-native-control-activate');
      if (document.activeElement instanceof HTMLElement) document.activeElement.blur();
      button.click();
    },

    dispose() {
      leaveToShell(new Map());
    },
  };
}

const contentButtonSelector = [
  'button.primary',
  'button.secondary',
  '.kit-plugin-toolbar > button',
  '.kit-plugin-actions > button',
  '.plugin-resources-actions > button',
  '.vector-kit-toolbar > button',
  '.editor-plugin-toolbar > button',
  '.pr-download',
  'button[data-native-glass]',
].join();

const mostCopies = 32;

/** What stands on a button while the shell draws it. */
const marks = ['data-native-content', 'aria-hidden', 'tabindex'];

function getAttributes(button: HTMLElement): (string | null)[] {
  return marks.map((name) => button.getAttribute(name));
}

function setAttributes(button: HTMLElement, values: (string | null)[]): void {
  for (const [k, name] of marks.entries()) {
    const value = values[k];
    if (value === null) button.removeAttribute(name);
    else button.setAttribute(name, value);
  }
}

function isOff(button: HTMLElement): boolean {
  return button.matches(':disabled, [aria-disabled="true"]');
}

function labelOf(button: HTMLElement): string {
  const label = button.getAttribute('aria-label') || textWithin(button);
  return label.replace(/\s+/g, ' ').trim();
}

function readableText(node: Node): string {
  if (node instanceof Text) return node.data;
  if (node instanceof Element && node.matches('[aria-hidden="true"], svg, canvas')) return '';
  return textWithin(node);
}

/** Two elements beside each other are two texts, such as a name and a size. */
function textWithin(element: Node): string {
  return Array.from(element.childNodes, (node) => {
    const isApart = node instanceof Element && node.previousSibling instanceof Element;
    return `${isApart ? ' ' : ''}${readableText(node)}`;
  }).join('');
}
