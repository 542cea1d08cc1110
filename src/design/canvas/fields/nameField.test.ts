/*
 * Runs three commits of nameField against a real editor holding a component, a variant and an
 * instance, then checks names, variant values and undo steps.
 */
import { expect, test } from 'vitest';
import { createEditor } from '#design/editor';
import { nameField } from './nameField';

test('a variant that is renamed on the canvas is chosen by its new value, and a name of spaces changes nothing', () => {
  const editor = createEditor();
  editor.select([editor.createShape('FRAME', 0, 0, 80, 40)]);
  editor.createComponentFromSelection();
  const [{ id }] = editor.getSelectedNodes();
  editor.addVariant(id);
  const [button] = editor.graph.getNodes([id]);
  const instance = editor.createInstanceFromComponent(id) ?? '';
  // Counted after the setup, so that the slice below holds only what the commits record.
  const steps = editor.undo.undoStack.length;
  const [{ name: property }] = editor.getInstanceComponentPropertyDefinitions(instance);
  nameField(editor, button).commit(` ${property}=Pressed `);
  nameField(editor, button).commit('  ');
  // The unchanged name does reach recordStep, unlike the spaces, yet no second step is expected.
  nameField(editor, button).commit(button.name);
  const values = editor.getVariantOptionAvailability(instance, property).map(({ value }) => value);
  expect([button.name, values[0]]).toEqual([`${property}=Pressed`, 'Pressed']);
  expect(editor.undo.undoStack.slice(steps).map(({ label }) => label)).toEqual(['Rename layer']);
});
