import { App } from '../App';
import { type Reducer, store } from '../store';
import { Service } from './Service';

/** The portal branding and user details that pages display. */
export interface PortalInfo {
  penIcon?: string | undefined;
  penIconSmall?: string | undefined;
  penName?: string | undefined;
  /** A banner image that replaces the icon and name where it fits. */
  penBanner?: string | undefined;
  bannerLink?: string | undefined;
  firstName?: string | undefined;
  lastName?: string | undefined;
  emailAddress?: string | undefined;
  /** The type of the user's group. */
  userLevel?: string | undefined;
  poweredByLink?: string | undefined;
  poweredByImage?: string | undefined;
}

declare module '../preferences/preferences' {
  interface Preferences {
    penImageSmall?: string;
  }
}

declare module '../store' {
  interface State {
    portal: PortalInfo;
  }
  interface Actions {
    GET_PORTAL_INFO: { portal: PortalInfo };
  }
}

export const portalSlice: Reducer<'portal'> = (state = {}, action) =>
  action.type === 'GET_PORTAL_INFO' ? { ...state, ...action.portal } : state;

/** Copies the portal branding and user details from the preferences into the store. */
export function getPortalInfo(): void {
  const { penImage, penImageSmall, penName, penBanner, bannerLink, ...pref } = App.getPref();
  const { firstName, lastName, emailAddress, poweredByLink, poweredByImage } = pref;
  const portal = {
    penIcon: penImage,
    penIconSmall: penImageSmall || penImage,
    penName,
    penBanner,
    bannerLink,
    firstName,
    lastName,
    emailAddress,
    userLevel: Service.getData('usersettings', 'userGroup')?.type,
    poweredByLink,
    poweredByImage,
  };
  store.dispatch({ type: 'GET_PORTAL_INFO', portal });
}
