interface GooFilterProps {
  id: string;
  /** How far the shapes reach out to each other, in pixels. */
  blur: number;
  /** How far they leave their element, as parts of its width and height. */
  outside: readonly [across: number, down: number];
}

/** Lets what lies close together flow into one shape: it blurs the edges and sharpens them again. */
export function GooFilter({ id, blur, outside: [x, y] }: GooFilterProps) {
  return (
    <svg width={0} height={0} style={{ position: 'absolute' }} aria-hidden="true">
      <filter id={id} x={-x} y={-y} width={1 + 2 * x} height={1 + 2 * y} colorInterpolationFilters="sRGB">
        <feGaussianBlur stdDeviation={blur} result="blurred" />
        <feColorMatrix in="blurred" values="1 0 0 0 0  0 1 0 0 0  0 0 1 0 0  0 0 0 22 -10" result="goo" />
        <feComposite in="SourceGraphic" in2="goo" operator="atop" />
      </filter>
    </svg>
  );
}
