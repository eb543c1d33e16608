/** Lets callers wait until `open` is called, or until `limit` ms have passed since the first `wait`. */
export class Gate {
  private release!: () => void;
  private readonly opened = new Promise<void>((resolve) => (this.release = resolve));

  constructor(private readonly limit: number) {}

  open(): void {
    this.release();
  }

  async wait(): Promise<void> {
    const timer = setTimeout(this.release, this.limit);
    await this.opened;
    clearTimeout(timer);
  }
}
