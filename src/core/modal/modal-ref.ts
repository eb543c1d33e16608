/**
 * The modal around a component: `inject(ModalRef).close(result)`. If the component can also be a page, inject this as
 * optional.
 */
export class ModalRef<R = unknown> {
  constructor(
    readonly close: (result?: R) => void,
    /** Closes the modal by its X or its arrow. Asks first if something entered would be lost. */
    readonly dismiss: () => void,
    /** Pass `false` to keep the modal open while something runs whose result the person has to see. */
    readonly allowDismissal: (isAllowed: boolean) => void,
    /** Pass `false` to ignore presses beside the modal, while they may be meant for what it has just covered. */
    readonly allowPressBeside: (isAllowed: boolean) => void,
  ) {}
}
