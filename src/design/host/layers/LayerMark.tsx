/*
 * Draws the small icon that tells a layer's kind, looked up by node type, with masks and
 * components treated apart.
 */
import { BezierCurveIcon } from '@phosphor-icons/react/dist/csr/BezierCurve';
import { BoundingBoxIcon } from '@phosphor-icons/react/dist/csr/BoundingBox';
import { CircleIcon } from '@phosphor-icons/react/dist/csr/Circle';
import { CircleHalfIcon } from '@phosphor-icons/react/dist/csr/CircleHalf';
import { DiamondIcon } from '@phosphor-icons/react/dist/csr/Diamond';
import { DiamondsFourIcon } from '@phosphor-icons/react/dist/csr/DiamondsFour';
import { HashIcon } from '@phosphor-icons/react/dist/csr/Hash';
import { HexagonIcon } from '@phosphor-icons/react/dist/csr/Hexagon';
import { LineSegmentIcon } from '@phosphor-icons/react/dist/csr/LineSegment';
import { SelectionIcon } from '@phosphor-icons/react/dist/csr/Selection';
import { SquareIcon } from '@phosphor-icons/react/dist/csr/Square';
import { StarIcon } from '@phosphor-icons/react/dist/csr/Star';
import { TextTIcon } from '@phosphor-icons/react/dist/csr/TextT';
import { UniteIcon } from '@phosphor-icons/react/dist/csr/Unite';
import type { DesignNode } from '#design/scene';

/**
 * Types without an entry, such as a plain rectangle, fall back to the square. A component and its
 * instance share the diamond and differ only in the fill.
 */
const icons: Partial<Record<DesignNode['type'], typeof SquareIcon>> = {
  FRAME: HashIcon,
  SECTION: SelectionIcon,
  GROUP: BoundingBoxIcon,
  ELLIPSE: CircleIcon,
  POLYGON: HexagonIcon,
  STAR: StarIcon,
  LINE: LineSegmentIcon,
  VECTOR: BezierCurveIcon,
  BOOLEAN_OPERATION: UniteIcon,
  TEXT: TextTIcon,
  COMPONENT: DiamondIcon,
  COMPONENT_SET: DiamondsFourIcon,
  INSTANCE: DiamondIcon,
};

/** What kind of layer it is. Components are filled, as on the canvas; what shows one is hollow. */
export function LayerMark({ node }: { node: DesignNode }) {
  // Being a mask comes before the type: a masking ellipse gets the half circle, not the circle.
  const Icon = node.isMask ? CircleHalfIcon : (icons[node.type] ?? SquareIcon);
  const isComponent = node.type === 'COMPONENT' || node.type === 'COMPONENT_SET';
  // When the condition is false, spreading it adds no property, so `weight` keeps the icon's own
  // default. A component used as a mask is not filled either.
  return <Icon size={16} {...(isComponent && !node.isMask && { weight: 'fill' })} />;
}
