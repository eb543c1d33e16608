import { randomBytes, scrypt, scryptSync, timingSafeEqual } from 'node:crypto';
import { promisify } from 'node:util';

const derive = promisify<string, Buffer, number, Buffer>(scrypt);

export async function hashPassword(password: string): Promise<string> {
  const salt = randomBytes(16);
  return `${salt.toString('hex')}:${(await derive(password, salt, 32)).toString('hex')}`;
}

/** For sample data, which is written in one transaction. In a request, all other requests would wait. */
export function hashPasswordSync(password: string): string {
  const salt = randomBytes(16);
  return `${salt.toString('hex')}:${scryptSync(password, salt, 32).toString('hex')}`;
}

export async function isPassword(password: string, hash: string | null | undefined): Promise<boolean> {
  // For an unknown user, the check takes as long as for a wrong password. So the time doesn't tell who has an account.
  const [salt = '', key = ''] = (hash ?? `${'00'.repeat(16)}:${'00'.repeat(32)}`).split(':');
  const matches = timingSafeEqual(
    await derive(password, Buffer.from(salt, 'hex'), 32),
    Buffer.from(key, 'hex'),
  );
  return matches && !!hash;
}
