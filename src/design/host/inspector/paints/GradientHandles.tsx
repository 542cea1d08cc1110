import { useEffect } from 'react';
import type { Editor } from '#design/editor';
import type { GradientEdit } from '#design/render';

/** While this is there, the gradient has its handles on the canvas, too. */
export function GradientHandles({ editor, nodeId, paint, index }: { editor: Editor } & Omit<GradientEdit, 'stop'>) {
  useEffect(() => {
    const show = (gradientEdit: GradientEdit | null) => {
      editor.store.setState({ gradientEdit });
      editor.requestRepaint();
    };
    show({ nodeId, paint, index, stop: null });
    return () => show(null);
  }, [editor, nodeId, paint, index]);
  return null;
}
