import type { Editor } from '#design/editor';
import { parseColor } from '#design/scene';
import { shownTheme } from './shownTheme';

/** Gives the canvas's rulers and selection the colours of the studio around it, and new layers those of its theme. The result ends that. */
export function followLook(editor: Editor): () => void {
  const root = document.documentElement;
  const show = () => {
    editor.store.setState({ theme: shownTheme() });
    const look = getComputedStyle(root);
    const color = (token: string) => parseColor(look.getPropertyValue(token));
    editor.setRulerTheme({ background: color('--plate'), tick: color('--knob'), text: color('--text-3') });
    editor.setSelectionTheme({
      color: color('--accent'),
      plate: color('--accent-fill'),
      foreground: parseColor('#ffffff'),
    });
  };
  const changes = new MutationObserver(show);
  changes.observe(root, { attributeFilter: ['data-color-scheme', 'data-theme'] });
  show();
  return () => changes.disconnect();
}
