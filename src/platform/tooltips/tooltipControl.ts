import { modalSurfaces } from '../pieces/modalSurfaces';

/** The nearest control at or above a place of the page, if it may have a tooltip now. */
export function tooltipControlAt(place: EventTarget | null, layer: Element): HTMLElement | undefined {
  const control = place instanceof Element ? place.closest<HTMLElement>('button, [data-tooltip]') : null;
  return control && mayHaveTooltip(control, layer) ? control : undefined;
}

/** Whether people can reach the control at this moment: it shows, works, and no dialog lies over it. */
export function mayHaveTooltip(control: HTMLElement, layer: Element): boolean {
  const surface = modalSurfaces().at(-1) ?? layer;
  return (
    control.isConnected &&
    layer.contains(control) &&
    surface.contains(control) &&
    control.dataset.tooltip !== 'false' &&
    // A menu that it has opened lies where the bubble would be.
    !control.matches('[aria-haspopup][aria-expanded="true"]') &&
    !control.closest('[inert], [hidden], [aria-hidden="true"], [disabled], :disabled, [aria-disabled="true"]')
  );
}
