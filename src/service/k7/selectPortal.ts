import { MessagingAPI } from '../transport/MessagingAPI';

/** Where the selected portal takes the legacy commands. */
export let commandUrl: string | undefined;

/** Points the legacy commands and `MessagingAPI` at the portal with this command URL. */
export function selectPortal(address?: string): void {
  commandUrl = address;
  if (!address) return;
  MessagingAPI.vpsUrl = address.replace('/services/api.aspx', '');
  MessagingAPI.apiVersion = '/v1';
}
