import type { Layer } from '#animation/document';
import { addLayer, onlyLayer } from '../document/Edit';
import type { Editor } from '../Editor';

/** Puts a drawn layer on top of the others and selects it. */
export function appendLayer({ document }: Editor, layer: Layer): boolean {
  return document.edit({ label: 'Добавление слоя', change: addLayer(layer), selection: onlyLayer(layer.id) });
}
