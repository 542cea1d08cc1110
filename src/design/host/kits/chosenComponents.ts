import type { UiKit, UiKitComponent } from './UiKit';

/** The components that the user chose, in the kit's order. */
export function chosenComponents({ components }: UiKit, ids: readonly string[]): UiKitComponent[] {
  const chosen = components.filter(({ id }) => ids.includes(id));
  if (!ids.length || chosen.length !== ids.length)
    throw new Error('Выберите существующие компоненты UI Kit без повторов.');
  return chosen;
}
