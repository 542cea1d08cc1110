/*
 * Packs an edited network back into outline paths, one for each region, or a single one for all
 * segments where there are no regions. The old entries are never changed, but the same array may
 * come back.
 */
import { GeometryBlobWriter } from '../geometry/GeometryBlobWriter';
import type { GeometryBlob, GeometryPath } from '../geometry/GeometryPath';
import type { VectorNetwork, VectorRegion } from '../geometry/VectorNetwork';
import { appendLoop, appendSegmentsToPath } from './appendSegments';
import { hasNoArea } from './withoutArea';

/** The outline of a vector while its network is edited. Where paths and regions match, each path keeps what else it says. */
export function vectorNetworkToGeometry(
  network: VectorNetwork,
  entries: readonly GeometryPath[],
): readonly GeometryPath[] {
  const { segments, regions } = network;
  if (!entries.length) return entries;
  if (regions.length) {
    // Entries are matched by place. With two regions and three entries no match can be told, so
    // the new paths carry only a winding rule and commands.
    const keepsEntries = regions.length === entries.length;
    return regions.map((region, k) => ({
      ...(keepsEntries ? entries[k] : undefined),
      windingRule: region.windingRule,
      commandsBlob: packRegion(network, region),
    }));
  }
  // This has to come before the next line, which would otherwise give the single empty entry an
  // outline.
  if (hasNoArea({ fillGeometry: entries })) return entries;
  if (entries.length === 1) return [{ ...entries[0], commandsBlob: packSegments(network) }];
  return segments.length ? [{ windingRule: 'NONZERO', commandsBlob: packSegments(network) }] : [];
}

function packRegion({ segments, vertices }: VectorNetwork, { loops }: VectorRegion): GeometryBlob {
  const path = new GeometryBlobWriter();
  for (const loop of loops) appendLoop(path, loop, segments, vertices);
  return path.toBlob();
}

function packSegments({ segments, vertices }: VectorNetwork): GeometryBlob {
  const path = new GeometryBlobWriter();
  appendSegmentsToPath(path, segments, vertices);
  return path.toBlob();
}
