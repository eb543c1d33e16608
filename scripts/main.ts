/** Runs a script. If it throws, the person at the terminal gets a clear line instead of a stack. */
export async function main(run: () => void | Promise<void>): Promise<void> {
  try {
    await run();
  } catch (error) {
    console.error((error as Error).message);
    process.exitCode = 1;
  }
}
