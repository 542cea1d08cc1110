/** Keeps what a device knows of plugins. Browsers have only English words for a device without room. */
export function storePlugins(key: string, value: unknown): void {
  try {
    localStorage.setItem(key, JSON.stringify(value));
  } catch (failure) {
    throw new Error('Не удалось сохранить плагины на устройстве. Если на нём нет места, удалите ненужные.', {
      cause: failure,
    });
  }
}
