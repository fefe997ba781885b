/** Sends an error to the service behind the address; its client is loaded with the first error. */
export async function reportCrash(
  dsn: string,
  error: unknown,
  user: Record<string, string | undefined>,
): Promise<void> {
  const { captureException, init, isInitialized, setUser } = await import('@sentry/browser');
  if (!isInitialized()) init({ dsn, environment: 'prod' });
  setUser(user);
  captureException(error);
}
