# Makes the folder TO hold the templates below FROM, and nothing else.
if(NOT DEVELOPER)
    set(EXCEPT PATTERN dev EXCLUDE)
endif()
file(REMOVE_RECURSE ${TO})
file(COPY ${FROM}/ DESTINATION ${TO} FILES_MATCHING PATTERN *.ui ${EXCEPT})
