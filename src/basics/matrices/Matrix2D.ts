/** Nine numbers row by row. A point (x, y) goes to (m0·x + m1·y + m2, m3·x + m4·y + m5), both divided by m6·x + m7·y + m8. */
export type Matrix = readonly [number, number, number, number, number, number, number, number, number];

type Point = Readonly<Record<'x' | 'y', number>>;

export const Matrix2D = {
  identity(): Matrix {
    return [1, 0, 0, 0, 1, 0, 0, 0, 1];
  },

  /** The last one acts on a point first. */
  multiply(...matrices: readonly Matrix[]): Matrix {
    return matrices.length ? matrices.reduce(product) : Matrix2D.identity();
  },

  translated(tx: number, ty: number): Matrix {
    return [1, 0, tx, 0, 1, ty, 0, 0, 1];
  },

  /** By radians, clockwise on the screen. */
  rotated(angle: number, pivotX = 0, pivotY = 0): Matrix {
    const cos = Math.cos(angle);
    const sin = Math.sin(angle);
    return [cos, -sin, sin * pivotY + (1 - cos) * pivotX, sin, cos, -sin * pivotX + (1 - cos) * pivotY, 0, 0, 1];
  },

  scaled(sx: number, sy: number, pivotX = 0, pivotY = 0): Matrix {
    return [sx, 0, pivotX - sx * pivotX, 0, sy, pivotY - sy * pivotY, 0, 0, 1];
  },

  /** null when nothing leads back. */
  invert([a, b, c, d, e, f, g, h, i]: Matrix): Matrix | null {
    const determinant = a * (e * i - f * h) - b * (d * i - f * g) + c * (d * h - e * g);
    if (determinant === 0) return null;
    return [
      (e * i - f * h) / determinant,
      (c * h - b * i) / determinant,
      (b * f - c * e) / determinant,
      (f * g - d * i) / determinant,
      (a * i - c * g) / determinant,
      (c * d - a * f) / determinant,
      (d * h - e * g) / determinant,
      (b * g - a * h) / determinant,
      (a * e - b * d) / determinant,
    ];
  },

  /** Takes and gives a flat list: x0, y0, x1, y1, … */
  mapPoints(matrix: Matrix, points: readonly number[]): number[] {
    if (points.length % 2) throw new Error('mapPoints requires even length [x,y,...].');
    const mapped: number[] = [];
    for (let k = 0; k < points.length; k += 2) {
      const { x, y } = Matrix2D.mapPoint(matrix, { x: points[k], y: points[k + 1] });
      mapped.push(x, y);
    }
    return mapped;
  },

  mapPoint([a, b, c, d, e, f, g, h, i]: Matrix, { x, y }: Point): Point {
    const w = g * x + h * y + i;
    return { x: (a * x + b * y + c) / w, y: (d * x + e * y + f) / w };
  },
} as const;

function product(l: Matrix, r: Matrix): Matrix {
  return [
    l[0] * r[0] + l[1] * r[3] + l[2] * r[6],
    l[0] * r[1] + l[1] * r[4] + l[2] * r[7],
    l[0] * r[2] + l[1] * r[5] + l[2] * r[8],
    l[3] * r[0] + l[4] * r[3] + l[5] * r[6],
    l[3] * r[1] + l[4] * r[4] + l[5] * r[7],
    l[3] * r[2] + l[4] * r[5] + l[5] * r[8],
    l[6] * r[0] + l[7] * r[3] + l[8] * r[6],
    l[6] * r[1] + l[7] * r[4] + l[8] * r[7],
    l[6] * r[2] + l[7] * r[5] + l[8] * r[8],
  ];
}
