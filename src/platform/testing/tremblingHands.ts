type Slip = [dx: number, dy: number];

/** How far hands move while they click, in pixels of the screen. */
export const tremblingHands: [pointerType: string, slips: Slip[]][] = [
  [
    'mouse',
    [
      [3, 0],
      [-2, 2],
    ],
  ],
  [
    'touch',
    [
      [0, -8],
      [6, 5],
    ],
  ],
];
