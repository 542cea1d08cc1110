/** A browser that takes pictures of pages, each of `pictureSize` from the page's corner on. */
export interface Photographer {
  photograph(address: string): Promise<Buffer>;
  /** What an expression gives in the page at this address. */
  ask(address: string, expression: string): Promise<unknown>;
  close(): Promise<void>;
}

export const pictureSize = { width: 1280, height: 960 };

/** Pictures within the address of another picture may come a little after the page has loaded. */
export const settled = () => new Promise((resolve) => setTimeout(resolve, 1000));
