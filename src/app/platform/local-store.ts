/** What the full storage didn't take: it holds until the app ends. */
const unstored = new Map<string, string>();

/** Texts that are there at once when the app starts. */
export const localStore = {
  get(key: string): string | null {
    return unstored.get(key) ?? localStorage.getItem(key);
  },
  keys(): string[] {
    return [...Object.keys(localStorage), ...unstored.keys()];
  },
  /** False when it will be gone after the app has ended. */
  set(key: string, text: string): boolean {
    this.remove(key);
    try {
      localStorage.setItem(key, text);
      return true;
    } catch {
      unstored.set(key, text);
      return false;
    }
  },
  remove(key: string): void {
    unstored.delete(key);
    localStorage.removeItem(key);
  },
};
