/** Files and attachments. */
export const files = {
  File: {
    DECRYPTING: 'Decrypting secure file list...',
    NEW_SECURE_MESSAGE: 'New',
    REFRESH: 'Refresh',
    DELETE: 'Delete',
    NAME: 'Name',
    DATE: 'Date',
    STATUS: 'Status',
    ACTIONS: 'Actions',
    ACTIVE: 'Active',
    PRINTING: 'Preparing for printing...',
    FILE: 'File',
    FILE_NAME: 'File Name',
    START_UPLOAD: '0% - STARTING FILE UPLOAD',
    UPLOAD_IN_PROGRESS: ' - FILE UPLOADING',
    RETRIEVE_IN_PROGRESS: 'FILE RETRIEVING',
    REMOVE_IN_PROGRESS: 'DELETING FILE',
    FAIL_UPLOAD: 'FILE UPLOAD FAILED',
    FINISH_UPLOAD: 'FILE UPLOAD COMPLETED',
  },
  FileList: {
    SECURE_ACCOUNT_PASSWORD: 'PASSWORD',
    UNIQUE_PASSWORD: 'FYEO PIN',
    MESSAGE_FYEO_CONTENT: 'This file has been marked as For Your Eyes Only (FYEO)',
    MESSAGE_FYEO_CONTENT_BODY: 'Please enter your FYEO PIN below to unlock this file.',
    MESSAGE_CONFIDENTIAL_CONTENT: 'This file has been marked as Confidential',
    MESSAGE_CONFIDENTIAL_CONTENT_BODY: 'Please enter your PASSWORD below to unlock this file.',
    DEACTIVATED_TITLE: 'Large File Support is deactivated',
    PLEASE_ENTER_YOUR: 'Please enter your ',
    BELOW_TO_UNLOCK_MESSAGE: ' below to unlock this file.',
    UNLOCK: 'Unlock',
    INCORRECT_PASSWORD: 'The password you have entered is incorrect.',
    TRACKING: 'Tracking',
    RECALLED_FILE: 'This secure file has been recalled by the sender.',
  },
  Attachment: {
    STILL_UPLOADING_TITLE: 'Secure File Uploading',
    STILL_UPLOADING_OWNER: 'Your attachment is still uploading & processing. Please try again later.',
    TIMEOUT_UPLOADING_TITLE: 'Secure File Uploading Failure',
    TIMEOUT_UPLOADING_OWNER: 'The file upload has not been successful. Please try re-sending the file again.’',
    TIMEOUT_UPLOADING: 'The file upload has not been successful. Please contact the sender to re-send the file.',
    STILL_UPLOADING_MESSAGE:
      'The file is still uploading & processing. Please try again later. Note: large file may take several minutes to upload.',
    STILL_UPLOADING:
      "The secure file is still uploading from the sender's computer. Please wait for the upload action to complete and try again. Note: large file may take several minutes to upload.",
    HAS_SIGNED: 'You signed on ',
    TITLE: 'Document Signed',
    LOADING: 'Decrypting secure file...',
    REQUIRE_SIGNATURE: 'Please review the attached documents that require your electronic signature.',
    PRE_PREVIEW_DISABLE: {
      TITLE: 'Preview Disabled',
      CONTENT: 'Previewing attachment on compose is disabled. Please contact your administrator for more information.',
    },
    PREVIEW_DISABLE: {
      TITLE: 'File Preview Disabled',
      CONTENT:
        'Secure File Preview is disabled with your user group. Please contact your administrator for more information.',
    },
    PREVIEW_SECURE_EMAIL_DISABLE: {
      TITLE: 'Secure Message Preview',
      CONTENT:
        'Secure Message Preview is disabled with your user group. Please contact your administrator for more information.',
    },
    DELETE: 'Delete',
    DELETE_ERROR_TITLE: 'Unable to delete attachment',
    DELETE_TITLE: 'Confirm delete attachment',
    DELETE_TEXT: 'Are you sure you want to delete this attachment?',
    UPLOAD_CHUNK_ERROR: {
      TITLE: 'Attachment upload error',
      CONTENT_PREFIX: 'The file ',
      CONTENT_POSTFIX: ' has failed to upload. Please try to remove the file or upload the file again.',
      /** For a file that was still uploading when its message was sent. */
      AFTER_SEND:
        'The file %file% has failed to upload and is missing from your message “%message%”. Please send the file again.',
    },
    DOWNLOAD_BEFORE_SIGN: {
      CONTENT:
        'You are a requested signatory and have not signed this document. Are you sure you would like to download the file before signing?',
      DOWNLOAD_TEXT: 'Download without signing',
      REVIEW_TEXT: 'Review and sign',
    },
    DOWNLOAD_BEFORE_COMPLETE: {
      CONTENT:
        'The document has not been fully signed yet. Are you sure you would like to download the file before it is complete?',
      DOWNLOAD_TEXT: 'Download',
      CANCEL_TEXT: 'Cancel',
    },
    UNABLE_TO_PREVIEW: 'Unable to preview file',
    UNABLE_TO_PRINT: 'Unable to print file',
    MOVE_TO_ESIGN: 'Send for<br>Signature',
    MOVE_TO_SECURE: 'Secure File',
    CONFIDENTIAL: {
      UNABLE_DOWNLOAD_ALL_TITLE: 'Download all unavailable',
      UNABLE_DOWNLOAD_ALL_TEXT: 'Download all cannot be used for Confidential attachments.',
    },
    FYEO: {
      FEATURE_UNABLE_TITLE: 'For Your Eyes Only (FYEO)',
      FEATURE_UNABLE_TEXT: ' This message has been marked FYEO (For Your Eyes Only) and cannot be printed or shared.',
      PRINT_MESSAGE_FEATURE_UNABLE_TEXT: 'Messages marked as FYEO (For Your Eyes Only) cannot be printed.',
      PRINT_ATTACHMENT_FEATURE_UNABLE_TEXT: 'Attachments marked as FYEO (For Your Eyes Only) cannot be printed.',
      DOWNLOAD_ATTACHMENT_FEATURE_UNABLE_TEXT: 'Attachments marked as FYEO (For Your Eyes Only) cannot be downloaded.',
      SHARE_FEATURE_UNABLE_TITLE: 'For Your Eyes Only (FYEO)',
      SHARE_FEATURE_UNABLE_TEXT:
        'This message has been marked FYEO (For Your Eyes Only) and cannot be printed, downloaded or shared.',
      FILE_SHARE_FEATURE_UNABLE_TEXT:
        'This file has been marked FYEO (For Your Eyes Only) and cannot be printed, downloaded or shared.',
    },
    ERROR_LINK_FORWARD: {
      TITLE: 'For Your Eyes Only (FYEO)',
      TEXT: 'This message has been marked FYEO (For Your Eyes Only) and cannot be printed or shared.',
    },
    UNABLE_TO_ATTACH: {
      TITLE: 'File Recalled',
      TEXT: 'This file has been recalled and cannot be attached.',
    },
  },
  FILE_PICKER: {
    SECURE_FILE_TITLE: 'Secure Files',
    ESIGNATURE_TITLE: 'Documents for Approval',
    GOOGLEDRIVE: 'Drive',
    SHAREPOINT: 'Sharepoint',
    UPLOAD_TITLE: 'Computer',
    SELECT_GOOGLE_DRIVE_TITLE: 'Select from Google Drive files',
    SELECT_SHAREPOINT_TITLE: 'Select from SharePoint files',
    SELECT_ONEDRIVE_TITLE: 'Select from OneDrive files',
    SELECT_SECURE_FILE_TITLE: 'Select Secure Files to share',
    SELECT_ESIGNATURE_TITLE: 'Select Documents for Approval',
    ATTACH_TO_SECURE_MESSAGE: 'Attach to Secure Message',
    NO_VALID_FILE: 'No valid files available',
    LOADING: 'Loading',
  },
  WebCam: {
    QRCODE_TITLE: 'Scan your QR Code:',
    BROWSER_TITLE: 'Browser not compatible',
    BROWSER_DESC:
      'The browser you are using does not support the use of web cams. Please try again with a different browser.',
  },
  AttachmentKeywords: ['attachment', 'attachments', 'attached', 'attach', 'secure file', 'secure files'],
};
