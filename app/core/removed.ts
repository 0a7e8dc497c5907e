/** Tries to delete; what cannot be deleted is only noted. */
export async function removed(what: string, remove: Promise<unknown>): Promise<boolean> {
  try {
    await remove;
    console.log(`REMOVED ${what}`);
    return true;
  } catch {
    console.log(`FAILED TO REMOVE ${what}`);
    return false;
  }
}
