/** What tells of people in a message: numbers, a call's query, a token, a picture. */
const telling = /data:\S*|\?\S*|\d{5,}|[\w-]{24,}/g;

/** Sends an error to the service behind the address; its client is loaded with the first error. */
export async function reportCrash(
  dsn: string,
  error: unknown,
  user: Record<string, string | undefined>,
): Promise<void> {
  const sentry = await import('@sentry/browser');
  if (!sentry.isInitialized()) {
    sentry.init({
      dsn,
      environment: 'prod',
      // The default ones add what was dialled, called and written to the console before.
      defaultIntegrations: false,
      integrations: [sentry.dedupeIntegration(), sentry.linkedErrorsIntegration()],
      beforeSend(event) {
        for (const one of event.exception?.values ?? []) {
          one.value = one.value?.replace(telling, '…');
        }
        return event;
      },
    });
  }
  sentry.setUser(user);
  sentry.captureException(error instanceof Error ? error : new Error(outline(error)));
}

/** What isn't an error may hold anything, a whole session too: its names must do. */
function outline(thrown: unknown): string {
  return `thrown: ${thrown instanceof Object ? Object.keys(thrown) : typeof thrown}`;
}
