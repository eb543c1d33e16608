/**
 * The modal in which a component stands: `inject(ModalRef).close(result)`.
 * A component that is a page as well injects it as optional.
 */
export class ModalRef<R = unknown> {
  constructor(
    readonly close: (result?: R) => void,
    /** For its X and its arrow: asks first when something was entered that would be lost. */
    readonly dismiss: () => void,
    /** `false` while something runs whose end the person has to see. */
    readonly allowDismissal: (isAllowed: boolean) => void,
    /** `false` while a press beside it may be meant for what it has just covered. */
    readonly allowPressBeside: (isAllowed: boolean) => void,
  ) {}
}
