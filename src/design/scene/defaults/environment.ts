/** False in workers and in Node. */
export const IS_BROWSER = typeof window !== 'undefined';

/** Whether the app around the page packs design files itself. */
export const IS_DESKTOP_HOST = IS_BROWSER && 'build_fig_file' in Object(Reflect.get(globalThis, 'BrindlarcWindow'));
