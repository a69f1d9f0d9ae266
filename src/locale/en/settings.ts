/** Settings, account, apps and administration. */
export const settings = {
  AliasManagemnt: {
    STATUSLEVEL: {
      MASTER: 'MASTER',
      CONFIRMED: 'Confirmed',
      PASSIVE: 'Pending',
      PENDING: 'Pending',
    },
    PROMOTE: 'Promote',
    REMOVE: 'Remove',
    ERROR: {
      ACCESS_DENIED: 'Error adding email alias. Please contact your administrator for more information.',
      EMAIL_EXISTS_AS_MASTER: 'Email alias already exists as a master email address.',
      EMAIL_EXISTS: 'Email alias already exists.',
    },
    ALIAS_REMOVED_TEXT_1: 'Do you want to remove ',
    ALIAS_REMOVED_TEXT_2: ' from your email aliases?',
  },
  Account: {
    NOTIFICATION_PRESET: 'Notification Preset',
    SELECT_ALL: 'Select All',
    UNSELECT_ALL: 'Unselect All',
    MY_WAY: 'My way',
    NOTIFICATIONS: 'Notifications',
    EMAIL_ADDRESS: 'Email address',
    EMAIL: 'Email',
    EMAIL_REQUIRED: 'You must enter an email address.',
    EMAIL_INVALID: 'The email address you have entered is not formatted correctly. Please try again',
    FIRST_NAME: 'First name',
    FIRST_NAME_REQUIRED: 'You must enter a first name.',
    LAST_NAME: 'Last name',
    LAST_NAME_REQUIRED: 'You must enter a last name.',
    LANGUAGE: 'Language',
    ACCOUNT_SETTINGS: 'Account settings',
    ACCOUNT_PREFERENCES: 'Account preferences',
    USER_GROUP: 'User group',
    ALIASES: 'Aliases',
    USER_PROFILE: 'User profile',
    OUT_OF_OFFICE: 'Automatic replies (Out of Office)',
    TOOL_OPTIONS: 'Tool options',
    CHANGE_PASSWORD: 'Change password',
    ENTER_CURRENT_PASSWORD: 'Current portal password',
    CHOOSE_NEW_PASSWORD: 'New portal password',
    CONFIRM_NEW_PASSWORD: 'Confirm new portal password',
    PASSWORD_POLICY_HEAD: 'Your password needs to contain: ',
    PASSWORD_POLICY_MAX: 'maximum length',
    PASSWORD_POLICY_MIN: 'minimum length',
    PASSWORD_POLICY_CHAR: 'characters',
    PASSWORD_POLICY_CAPITAL: 'capital letters',
    PASSWORD_POLICY_NUMERIC: 'numbers',
    PASSWORD_POLICY_SYMBOLS: 'symbols',
    ENABLE_OFFICE_REPLY: 'Enable Out of Office reply',
    OFFICE_REPLY_MESSAGE: 'Out of Office message',
    ALLOW_AUTO_RETRIEVAL: 'Auto-retrieve secure messages',
    HIDE_DID_YOU_KNOW_TIPS: 'Hide "Did You Know?" tips',
    HIDE_ENABLE_WITH: "Hide 'Apps' menu",
    SAVE_SETTINGS: 'Save settings',
    TERMS_REQUIRED: 'You must agree with the privacy policy before completing your registration',
    OLD_PASSWORD_INCORRECT: 'Password is incorrect',
    USER_ACCOUNT_UPDATED: 'User account updated',
    SECURE_OPTIONS_UPDATED: 'Options updated',
    PUSH_UPDATED: 'Notification settings updated',
    MOBILE: 'Mobile',
    DESKTOP: 'Desktop',
    INAPP_PUSH_UPDATED: 'Notification settings updated',
    ALERTS_SETTINGS_TITLE: 'Notifications (email, mobile, desktop)',
    PUSH_SETTINGS_TITLE: 'Notifications in the app',
    SECURE_EMAIL_OPTIONS: 'Secure messaging options',
    RECIPIENT_NOTIFICATION: 'As a recipient, notify me when:',
    CHROME_GMAIL: 'Enable inline view for Gmail',
    CHROME_OFFICE: 'Enable inline view for Microsoft 365 & Outlook Web App',
    MessageSent: 'I receive a new secure message',
    MessageRecalled: 'A secure message is recalled',
    AttachmentEsignSent: 'A new document requires my approval & signature',
    SENDER_NOTIFICATION: 'As a sender, notify me when:',
    MyMessageSent: 'My secure message is sent & delivered',
    MessageReviewed: "My secure message's Quorvel is reviewed",
    MessageReceived: 'My secure message is retrieved (decrypted)',
    MessageReplied: 'My secure message is replied to',
    MessageForwarded: 'My secure message is forwarded',
    MessagePrinted: 'My secure message is printed',
    MessageDeleted: 'My secure message is deleted permanently',
    MessageArchived: 'My secure message is archived',
    AttachmentPreviewed: 'My secure file is previewed & printed (includes Documents for Approval)',
    AttachmentPrinted: 'My secure file is printed (includes Documents for Approval)',
    AttachmentDownloaded: 'My secure file is downloaded (includes Documents for Approval)',
    AttachmentEsigned: 'A Document for Approval is signed, completed or declined',
    VIEW_MORE: 'Show more...',
    VIEW_LESS: 'Show less...',
    SETTINGS_UPDATED: 'Settings updated successfully.',
    FIELD_NOT_ALLOWED:
      'Your user group does not allow this action. To make this feature available, please contact your administrator.',
    FIELD_MANDATORY:
      'This feature is mandatory for the proper functioning of the app and cannot be turned off at this time.',
    NOTIFICATION_SERVICES_DISABLED: {
      TITLE: 'Notification alerts disabled',
      MESSAGE:
        'Notification alerts are disabled with your user group. To enable this feature or for more information, please contact your administrator.',
    },
    SIGNATURE_MESSAGE: 'Signature options',
    SIGNATURE_MESSAGE_OPTIONS: 'Include in all Replies & Forwards',
    ALIAS_MANAGEMENT: 'Email aliases management',
    ALIAS_MANAGEMENT_EXPLAIN:
      '<p>An email alias is a further email address of yours. Secure messages sent to it arrive in this account.<br/><br/>To write from an alias, promote it. It then becomes your Master email address.</p>',
    ADD_EMAIL_ALIAS: 'Add Email Alias',
    CONFIRM_ADD_EMAIL_ALIAS: {
      TITLE: 'Confirm adding an email alias.',
      DESC: 'When you add an email alias, we will send a confirmation message to {emailAddress}. Please review this email message and confirm that you own the email address by clicking a confirmation link.<br/><br/>You can only add email aliases for email accounts that you own.',
      CONFIRM: 'Add email alias >>',
      CANCEL: 'Cancel',
    },
    PASSWORD_UNCONFIRMED: {
      TITLE: 'Your password may have been changed',
      MESSAGE:
        'We could not confirm the change of your password. If your old password is refused, please log out and log in with the new one.',
    },
    PROMOTE_EMAIL_ALIAS: {
      TITLE: 'Confirm Promotion of Email Alias.',
      DESC: 'Promoting <b>{emailAddress}</b> as your <b>Master</b> email address will send all future outgoing secure messages from this email address. If you use the Microsoft Office Add-in, please make this email address the default account in Outlook. Please confirm your current password, then choose and confirm your new password.',
      DESC_FOR_MOBILE:
        'Promoting <b>{emailAddress}</b> as your <b>Master</b> email address will send all future outgoing secure messages from this email address. Please confirm your current password, then choose and confirm your new password.',
      OLD_PASSWORD: 'Old password',
      NEW_PASSWORD: 'New password',
      NEW_PASSWORD_CONFIRM: 'Confirm new password',
      CONFIRM: 'Promote email alias',
      CANCEL: 'Cancel',
      CURRENT_PASSWORD_REQUIRED: 'You must enter your current password.',
      NEW_PASSWORD_REQUIRED: 'You must enter a Password.',
      NEW_CONFIRM_PASSWORD_REQUIRED: 'You must enter a Confirm password.',
      NEW_PASSWORD_REQUIRE_MATCH: 'The passwords you have entered do not match. Please try again.',
      INCORRECT_OLD_PASSWORD_TITLE: 'Incorrect password',
      INCORRECT_OLD_PASSWORD_MESSAGE: 'The password you have entered is incorrect. Please try again',
    },
    HELP_PAGE: 'Help Page',
    HELP: 'Help',
    MULTI_LANGUAGE: {
      TITLE: 'Multilingual support disabled',
      DISABLE_CONTENT:
        'Multilingual support is disabled for your user group. Please contact your administrator for more information.',
    },
    CANNOT_SAVE_SETTINGS: {
      TITLE: 'Cannot Save Settings',
      MESSAGE:
        'The password you have entered is incorrect. Please try again. If the problem persists, please contact your administrator.',
    },
    ALIAS_PROMOTION_SSO: {
      TITLE: 'Success!',
      MESSAGE: 'Your alias email address is now acting as your primary account. Please log in again to continue.',
      CONFIRM_TEXT: 'Logout',
    },
    ABOUT: {
      TITLE: 'About',
      PATTENTS: '',
      COPYRIGHT: '&copy; Quorvel. All rights reserved.',
    },
    PASSWORD_MANAGEMENT_VIEW: {
      SIGN_IN_PASSWORD: {
        TITLE: 'Sign in & Passwords',
        MESSAGE: 'You are currently logged in with SSO (Single Sign-On) highlighted below',
      },
      FORGOT_PASSWORD: {
        TITLE: 'Forgot your password?',
        MESSAGE: 'We can send you a link to reset it.',
        BUTTON_TEXT: 'Send me a link',
        POPUP: {
          TITLE: 'Check your email',
          MESSAGE:
            'We have sent a link to {0}. Please check your spam folder if you do not receive the message within 5 minutes.',
          BUTTON_TEXT: 'Close',
        },
      },
      CHANGE_PASSWORD: {
        TITLE: 'Change your Password?',
        MESSAGE: 'Click below to edit the password fields',
        MESSAGE_EDITING: 'Fill out the fields below to change your password',
        BUTTON_TEXT: 'Change password',
      },
      INVALID_PASSQWORD: {
        TITLE: 'Cannot Save Settings',
        MESSAGE:
          'The password you have entered is incorrect. Please try again. If the problem persists, please contact your administrator.',
      },
    },
  },
  Apps: {
    Intro: 'Use your secure messages wherever you work.',
    Header: {
      title: 'Apps & Extensions',
      description: 'Add one of our apps or extensions to customise and integrate with tools you use most everyday.',
    },
    Windows: {
      Outlook: {
        Title: 'Microsoft Office Add-in',
        Description: 'Send secure messages and large files without leaving Outlook.',
        ACTIVATION: {
          SUCCESS:
            'A confirmation message was successfully sent to {email_address}<br/><br/>Please check your email inbox and select the message to securely activate the Office add-in.<br/><br/>If you do not see the message, check your Junk or Spam folders.<br/><br/>If you do not receive the message within 5 minutes, please contact your administrator.',
        },
      },
      Agent: {
        Title: 'Desktop Agent for Windows 8 or lower',
        Description: 'Be told about new secure messages while you work.',
      },
      Chrome: {
        Title: 'Google Chrome Extension',
        Description: 'Send secure messages from your webmail in Google Chrome.',
      },
      Edge: {
        Title: 'Microsoft Edge Extension',
        Description: 'Send secure messages from your webmail in Microsoft Edge.',
      },
      Windows8: {
        Title: 'Windows 10 App',
        Description: 'Read and send secure messages in an app for Windows 10.',
      },
      QuickBooks: {
        Description: '',
      },
      Windows: 'Windows',
    },
    Mac: {
      App: {
        Title: 'Mac App for Yosemite and higher',
        Description: 'Read and send secure messages in an app for your Mac.',
      },
      Agent: {
        Title: 'Mac Desktop Agent for Lion and lower',
        Description: 'Be told about new secure messages while you work.',
      },
      Chrome: {
        Title: 'Google Chrome Extension',
        Description: 'Send secure messages from your webmail in Google Chrome.',
      },
      Mac: 'Mac',
    },
    Mobile: {
      iOS: {
        Title: 'iOS App',
        Description: 'Read, send and sign on your iPhone or iPad.',
      },
      Android: {
        Title: 'Android App',
        Description: 'Read, send and sign on your Android phone or tablet.',
      },
      BlackBerry: {
        Title: 'BlackBerry 10 App',
        Description: 'Read, send and sign on your BlackBerry.',
      },
      Mobile: 'Mobile',
    },
    Linux: {
      Chrome: {
        Title: 'Google Chrome Extension',
      },
      Linux: 'Linux',
    },
    INSTALL: 'Install now',
  },
  AppsList: {
    Windows: {
      Outlook: {
        TITLE: 'Microsoft Office Add-in',
        DES: 'Supports Outlook 2010-2019',
      },
      Office365: {
        TITLE: 'Microsoft 365 App',
        DES: 'Supports OWA',
      },
      Dynamics: {
        TITLE: 'Microsoft Dynamics App',
      },
      Edge: {
        TITLE: 'Microsoft Edge Extension',
        DES: 'Supports OWA, Gmail, Zimbra, and more',
      },
      WINDOWS: 'Windows',
    },
    Mac: {
      App: {
        TITLE: 'Mac App',
        DES: 'Supports Yosemite +',
      },
      MAC: 'Mac',
    },
    Mobile: {
      iOS: {
        TITLE: 'iOS App',
        DES: 'Supports 9.0 +',
      },
      Android: {
        TITLE: 'Android App',
        DES: 'Supports 4.0 +',
      },
      Windows: {
        TITLE: 'Windows 10 App',
        DES: 'Supports Windows 10',
      },
      BlackBerry: {
        TITLE: 'Black Berry 10 App',
        DES: 'Supports Black Berry 10 Phone',
      },
      MOBILE: 'Mobile',
    },
    Linux: {
      LINUX: 'Linux',
    },
    Chrome: {
      TITLE: 'Google Chrome Extension',
      DES: 'Supports OWA, Gmail, Zimbra, Quickbooks',
    },
    Salesforce: {
      TITLE: 'Salesforce App',
    },
    Quickbooks: {
      TITLE: 'Quickbooks Online for Chrome',
    },
    COMING: 'Beta - Contact your administrator to get started.',
    INSTALL: 'Install now',
  },
  PortalAdminList: {
    DISABLED: 'Coming soon',
    DASHBOARD: {
      TITLE: 'Dashboard',
      DES: 'View a summary of portal activity',
    },
    ADD_USERS: {
      TITLE: 'Add Users',
      DES: 'Add new Pro users',
    },
    MANAGE_USERS: {
      TITLE: 'Manage Users',
      DES: 'Manage user details and settings',
    },
    DLP: {
      TITLE: 'Data Loss Protection',
      DES: 'Enable gateway style automatic encryption',
    },
    AUTH_MANAGEMENT: {
      TITLE: 'Single Sign-on Settings',
      DES: 'How your users validate themselves',
      TOOLTIP: {
        POWEREDBY: 'powered by ',
        TEXT: 'Manage the SSO (Single Sign-on) options you would like users to be able to access their secure content with.',
      },
    },
    DOMAINS: {
      TITLE: 'Email Domains',
      DES: 'Manage your company domains',
    },
    SETTINGS: {
      TITLE: 'Feature Settings',
      DES: 'Enable and disable portal features',
    },
    ARCHIVING: {
      TITLE: 'Third-party Archiving',
      DES: 'Decrypt your data to a third party archive',
    },
    FILES: {
      TITLE: 'Quorvel',
      DES: 'Set policies related to secure files',
    },
    ESIGNATURES: {
      TITLE: 'Electronic Signatures',
      DES: 'Set policies related to approvals',
    },
    QRCODE: {
      TITLE: 'QR Coding',
      DES: 'Manage QR Codes for secure assets',
    },
    BULK: {
      TITLE: 'Bulk Send API',
      DES: 'Enable secure mass mailing',
    },
    DISCLAIMERS: {
      TITLE: 'Disclaimers',
      DES: 'Configure your EULA policies',
    },
    ACCOUNT: {
      TITLE: 'Account & Payment\t',
      DES: 'Manage your payment options',
    },
    SYSTEM: {
      TITLE: 'System',
      DES: 'View advanced system information',
    },
    PORTAL_STATS: {
      TITLE: 'Statistics',
      DES: 'View detailed portal usage statistics',
    },
    PORTAL_REPORTS: {
      TITLE: 'Reporting',
      DES: 'Download portal usage reports',
    },
    APPS: {
      TITLE: 'Apps',
      DES: 'User and Enterprise apps',
    },
    TRUST: {
      TITLE: 'Trust Center',
      DES: 'View privacy and security policies',
    },
    SUPPORT_EMAIL: {
      TITLE: 'Support email',
      DES: 'Set the email address that should receive support emails',
    },
    REPORT_ERROR: {
      TITLE: 'Reported Errors',
      DES: 'View errors and comments reported by your users',
    },
    HSM: {
      TITLE: 'Hardware Security Module',
      DES: 'Manage your own encryption key',
    },
    SPLUNK: {
      TITLE: 'Splunk Reporting',
      DES: 'Access custom graphs and charts for your portal data',
    },
    BRANDING: {
      TITLE: 'Branding',
      DES: 'Manage your logo and other brand-specific assets',
    },
  },
  ACX: {
    Login: {
      PROFILE_PLACEHOLDER: 'Logged in as: ',
      TITLE: 'Portal ACX Login',
      USERNAME: 'Username',
      PASSWORD: 'Password',
      SUBMIT: 'Submit',
      BACK_TO_LOGIN:
        'For resellers and partners, enter your ACX credentials here. For portal administrators and portal members, click here for the portal log in page',
      INVALID: 'Invalid username or password.',
    },
  },
  ViewSetting: {
    TITLE: 'Notification alerts settings',
  },
  SettingsList: {
    USER_PROFILE_INFO: {
      TITLE: 'Update your name and language',
      TOOLTIP: {
        TITLE: 'User profile',
        TEXT: 'Your first and last name will be used throughout the application when displaying messages from you, as well as in the Quorvel tracking panel and tracking logs, etc. This will be the name all users will see and that you will use when e-signing files. The localization language you select does not affect what other users will see and allows the messages to be written in any language required. The language you select here will be displayed for your account only.',
      },
    },
    CHANGE_PASSWORD_INFO: {
      TITLE: 'Change your Password',
      TOOLTIP: {
        TITLE: 'Password',
        TEXT: 'This password should be unique to your secure account and different from your basic unsecure email account password. Your administrator may require certain policies when choosing a password (alpha-numeric, passphrase, etc.).',
      },
    },
    ALERTS_SETTINGS_INFO: {
      TITLE: 'Manage email, desktop, and mobile notifications',
      TOOLTIP: {
        TITLE: 'Notifications',
        TEXT: 'Manage your preferences for receiving message activity notifications. Based on your user status and your portal admin settings, you may not have permission to adjust certain settings. If you want to adjust a restricted notification setting, contact your administrator for more details.',
      },
      MessageSent: {
        PRO_TITLE: 'New secure message notification',
        PRO_BODY: 'Receive a notification for each new secure message.',
        GUEST_TITLE: 'New secure message notification',
        GUEST_BODY: 'Receive a notification for each new secure message.',
        DISABLED_TITLE: 'New secure message notification disabled',
        DISABLED_BODY: 'This notification is disabled. Please contact your administrator for more information.',
      },
      MessageRecalled: {
        PRO_TITLE: 'Secure message recalled notification',
        PRO_BODY: 'Receive a notification when a secure message you have sent is recalled.',
        GUEST_TITLE: 'User Group Restriction',
        GUEST_BODY:
          'Receive a notification when a secure message you have been sent is recalled.<br/><br/>This notification is not available for your user group.',
        DISABLED_TITLE: 'Secure message recalled notification disabled',
        DISABLED_BODY: 'This notification is disabled. Please contact your administrator for more information.',
      },
      AttachmentEsignSent: {
        PRO_TITLE: 'New Documents for Approval notification',
        PRO_BODY: 'Receive a notification when you are a required signatory on a new document.',
        GUEST_TITLE: 'New Documents for Approval notification',
        GUEST_BODY: 'Receive a notification when you are a required signatory on a new document.',
        DISABLED_TITLE: 'New Documents for Approval notification disabled',
        DISABLED_BODY: 'This notification is disabled. Please contact your administrator for more information.',
      },
      MyMessageSent: {
        PRO_TITLE: 'Secure message delivery notification',
        PRO_BODY: 'Receive a notification you sent a secure message.',
        GUEST_TITLE: 'User Group Restriction',
        GUEST_BODY:
          'Receive a notification when you send a secure message.<br/><br/>This notification is not available for your user group.',
        DISABLED_TITLE: 'Secure message delivery notification disabled',
        DISABLED_BODY: 'This notification is disabled. Please contact your administrator for more information.',
      },
      MessageReceived: {
        PRO_TITLE: 'Secure message read notification',
        PRO_BODY: 'Receive a notification when a recipient has read your secure message.',
        GUEST_TITLE: 'User Group Restriction',
        GUEST_BODY:
          'Receive a notification when a recipient has read your secure message.<br/><br/>This notification is not available for your user group.',
        DISABLED_TITLE: 'Secure message read notification disabled',
        DISABLED_BODY: 'This notification is disabled. Please contact your administrator for more information.',
      },
      MessageReplied: {
        PRO_TITLE: 'Secure message reply notification',
        PRO_BODY: 'Receive a notification when your secure message has been replied to by a recipient.',
        GUEST_TITLE: 'User Group Restriction',
        GUEST_BODY:
          'Receive a notification when your secure message has been replied to by a recipient.<br/><br/>This notification is not available for your user group.',
        DISABLED_TITLE: 'Secure message reply notification disabled',
        DISABLED_BODY: 'This notification is disabled. Please contact your administrator for more information.',
      },
      MessageForwarded: {
        PRO_TITLE: 'Secure message forward notification',
        PRO_BODY: 'Receive a notification when your secure message has been forwarded by a recipient.',
        GUEST_TITLE: 'User Group Restriction',
        GUEST_BODY:
          'Receive a notification when your secure message has been forwarded by a recipient.<br/><br/>This notification is not available for your user group.',
        DISABLED_TITLE: 'Secure message forward notification disabled',
        DISABLED_BODY: 'This notification is disabled. Please contact your administrator for more information.',
      },
      MessagePrinted: {
        PRO_TITLE: 'Secure message print notification',
        PRO_BODY: 'Receive a notification when your secure message has been printed by the recipient.',
        GUEST_TITLE: 'User Group Restriction',
        GUEST_BODY:
          'Receive a notification when your secure message has been printed by the recipient.<br/><br/>This notification is not available for your user group.',
        DISABLED_TITLE: 'Secure message print notification disabled',
        DISABLED_BODY: 'This notification is disabled. Please contact your administrator for more information.',
      },
      AttachmentPreviewed: {
        PRO_TITLE: 'Secure file preview notification',
        PRO_BODY: 'Receive a notification when a secure file or document you have sent is previewed by a recipient.',
        GUEST_TITLE: 'User Group Restriction',
        GUEST_BODY:
          'Receive a notification when a secure file or document you have sent is previewed by a recipient.<br/><br/>This notification is not available for your user group.',
        DISABLED_TITLE: 'Secure file preview notification disabled',
        DISABLED_BODY: 'This notification is disabled. Please contact your administrator for more information.',
      },
      AttachmentPrinted: {
        PRO_TITLE: 'Secure file print notification',
        PRO_BODY:
          'Receive a notification when a secure file or document you sent is printed from the preview page by a recipient.',
        GUEST_TITLE: 'User Group Restriction',
        GUEST_BODY:
          'Receive a notification when a secure file or document you sent is printed from the preview page by a recipient.<br/><br/>This notification is not available for your user group.',
        DISABLED_TITLE: 'Secure file print notification disabled',
        DISABLED_BODY: 'This notification is disabled. Please contact your administrator for more information.',
      },
      AttachmentDownloaded: {
        PRO_TITLE: 'Secure file download notification',
        PRO_BODY: 'Receive a notification when a secure file or document you sent is downloaded by a recipient.',
        GUEST_TITLE: 'User Group Restriction',
        GUEST_BODY:
          'Receive a notification when a secure file or document you sent is downloaded by a recipient.<br/><br/>This notification is not available for your user group.',
        DISABLED_TITLE: 'Secure file download notification disabled',
        DISABLED_BODY: 'This notification is disabled. Please contact your administrator for more information.',
      },
      AttachmentEsigned: {
        PRO_TITLE: 'Document approved notification',
        PRO_BODY:
          'Receive a notification when a document has been signed, or all signatures on a document have been obtained by required signatories.',
        GUEST_TITLE: 'Document approved notification',
        GUEST_BODY:
          'Receive a notification as a sender or recipient when a required signatory has signed, or the document has been signed by all required signatories.',
        DISABLED_TITLE: 'Document approved notification disabled',
        DISABLED_BODY: 'This notification is disabled. Please contact your administrator for more information.',
      },
    },
    ALIAS_MANAGEMENT_INFO: {
      TITLE: 'Setup and manage email aliases',
      TOOLTIP: {
        TITLE: 'Email aliases',
        TEXT: 'By adding email aliases to this secure messaging account, a secure message sent to any of your email aliases will be available in this secure messaging inbox. This is an advanced feature and should be used with caution. Most users do not need to change these settings. If you are unsure, contact your administrator for more information.',
      },
    },
    OUT_OF_OFFICE_INFO: {
      TITLE: 'Manage “Out of Office” settings',
      TOOLTIP: {
        TITLE: 'Automatic replies',
        TEXT: 'Create and manage your “Out of Office” message for when you are unavailable.',
      },
    },
    SIGNATURE_MESSAGE_INFO: {
      TITLE: 'Manage your email signature',
      TOOLTIP: {
        TITLE: 'Email signature',
        TEXT: 'Create and manage your email signature to add to outgoing secure messages. Your signature will appear on all new messages, as well as forwards and replies. You can also create a custom signature for e-signing documents. Based on your user status and your portal admin settings, you may not have access to electronic signatures. Please contact your administrator for more details.',
      },
    },
    HELP_INFO: {
      TITLE: 'Access additional help information',
      TOOLTIP: {
        TITLE: 'Online help',
        TEXT: 'Need more information? Access Quorvel’s knowledge base and support here.',
      },
    },
    USER_SIGNATURE: {
      TITLE: 'Manage your electronic signature',
      TOOLTIP: {
        TITLE: 'Electronic signature',
        TEXT: 'Customize how your signature and initials appear on documents you sign. Upload an image or draw right on your screen.',
      },
      CANVAS: {
        DRAW: 'Draw',
        CLEAR: 'Clear',
        CANCEL: 'Cancel',
        SAVE: 'Save',
        UPLOAD: 'Upload...',
        DEFAULT: 'Default',
      },
      MANAGE: {
        TITLE: 'Your Current Signature and Initials',
        SIGNATURE: 'Signature',
        INITIALS: 'Initials',
        REPLACE_ADVICE: 'The signature and initials above will replace your typed name in any document you sign.',
        REPLACE_ADVICE_MOBILE: 'The signature above will replace your typed name in any document you sign.',
        DRAW_MY_OWN: 'Draw my own signature & initials',
        DRAW_MY_OWN_MOBILE: 'Draw my own signature',
        DRAW_MY_OWN_INITIALS_MOBILE: 'Draw my own initials',
        CLOSE: 'Close',
      },
      SAVE_CONFIRM: {
        TITLE: 'Signature not saved',
        MESSAGE:
          'Your signature was not saved. Are you sure you want to proceed without saving? We will use the signature that is currently saved on our system.',
        CONFIRM: 'Yes, use my old signature',
        CANCEL: 'Cancel',
      },
      EMPTY: {
        TITLE: 'Unable to save empty electronic signature',
        MESSAGE: 'Please draw or upload a new electronic signature and try again.',
      },
    },
    SECURE_FORMS: {
      TITLE: 'Customize your Contact Me Form',
      TOOLTIP: {
        TITLE: 'Contact Me Form',
        TEXT: 'Choose the link under which visitors can write to you.',
      },
    },
    HELP_ME_CHOOSE: 'Help me choose ...',
    UPDATING: {
      CONFIRM_TEXT: 'Save',
      CANCEL_TEXT: 'Discard',
      TITLE: 'Save Settings?',
      TEXT: 'Your settings have not been saved. Do you want to save the settings?',
    },
  },
};
