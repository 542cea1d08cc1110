import { CircleHalfIcon } from '@phosphor-icons/react/dist/csr/CircleHalf';
import { DiamondIcon } from '@phosphor-icons/react/dist/csr/Diamond';
import { HashIcon } from '@phosphor-icons/react/dist/csr/Hash';
import { SquareIcon } from '@phosphor-icons/react/dist/csr/Square';
import { TextTIcon } from '@phosphor-icons/react/dist/csr/TextT';
import type { DesignNode } from '#design/scene';

const icons: Partial<Record<DesignNode['type'], typeof SquareIcon>> = {
  TEXT: TextTIcon,
  COMPONENT: DiamondIcon,
  COMPONENT_SET: DiamondIcon,
  FRAME: HashIcon,
};

/** What kind of layer it is. */
export function LayerMark({ node }: { node: DesignNode }) {
  const Icon = node.isMask ? CircleHalfIcon : (icons[node.type] ?? SquareIcon);
  return <Icon size={16} />;
}
