/** Bytes that a request may bring. */
export const plainBodySize = 64 * 1024;

/** The same for one that brings a whole project, design or package. */
export const largeBodySize = 12 * 1024 * 1024;

/** Bytes of memory that a request can come to take, however little it brings: a whole project, its text, and that as bytes. */
export const largestGrowth = 3 * largeBodySize;
