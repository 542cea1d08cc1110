/** The outline of a stroke is as smooth as one that is shown so many times larger. */
export const strokePrecision = 16;
